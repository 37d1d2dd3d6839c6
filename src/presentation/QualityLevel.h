#pragma once

// How much this device can draw, from 0 to 5, judged by the name of its graphics processor.
class QualityLevel {
public:
    enum class EQuality { ELowLOD, EMedLOD_NoPP, ELowLOD_LowPP, EMedLOD_LowPP, EHighLOD_LowPP, EHighLOD_HighPP };
    static bool ForceHighQuality, m_bIsMali, m_bIsTegra;
    static int m_iQualityLevel; // 5 until Initialize has run
    // Model numbers of each family of graphics processors in the order in which they are searched, and the level of each model.
    static const std::vector<int> m_adrenoID, m_adrenoQuality, m_maliID, m_maliQuality, m_powerVRID, m_powerVRQuality,
        m_tegraVRID, m_tegraQuality;

    static void Initialize();
    static int GetQualityLevel(const std::string& deviceName); // expects the name in lower case
    static int GetQualityLevel(const std::string& deviceName, std::span<const int> models, std::span<const int> levels);
    static int GetIndex(const std::string& deviceName, std::span<const int> models);
    // also estimates the level of processors that are missing from the lists
    static int EstimateQualityLevel(const std::string& graphicsChipName, bool isHeldInHand);
};

// The graphics levels that the user can choose in the settings.
enum class eQuality { VeryLow, Low, Medium, High, VeryHigh, Ultra };
