#pragma once

// How much this device can draw, 0 to 5, told from its graphics processor.
class QualityLevel {
public:
    enum class EQuality { ELowLOD, EMedLOD_NoPP, ELowLOD_LowPP, EMedLOD_LowPP, EHighLOD_LowPP, EHighLOD_HighPP };
    static bool ForceHighQuality, m_bIsMali, m_bIsTegra;
    static int m_iQualityLevel; // 5 until Initialize has run
    // Models in the order in which they are looked through, and the level of each.
    static const std::vector<int> m_adrenoID, m_adrenoQuality, m_maliID, m_maliQuality, m_powerVRID, m_powerVRQuality,
        m_tegraVRID, m_tegraQuality;

    static void Initialize();
    static int GetQualityLevel(const std::string& deviceName); // in lower case
    static int GetQualityLevel(const std::string& deviceName, std::span<const int> models, std::span<const int> levels);
    static int GetIndex(const std::string& deviceName, std::span<const int> models);
    static int LevelOf(const std::string& deviceName, bool isHeldInHand); // also for chips that the lists do not name
};

// The graphics levels that a player chooses from.
enum class eQuality { VeryLow, Low, Medium, High, VeryHigh, Ultra };
