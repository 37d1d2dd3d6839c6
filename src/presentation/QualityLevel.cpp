/*
 * Rates the graphics processor by its name and stores the result as the quality level. The name is
 * searched for a known family, its first number is taken as the model, and the model's position in
 * the family's list selects the level in a second list. `GetQualityLevel` accepts the next listed
 * model for an unknown one, while `EstimateQualityLevel` is more careful. `Initialize` combines
 * the estimate with the other settings that may change it.
 */
#include "presentation/QualityLevel.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/core/Describe.h"
#include "presentation/AdaptiveQuality.h"
#include <charconv>

bool QualityLevel::ForceHighQuality = false;
bool QualityLevel::m_bIsMali = false;
bool QualityLevel::m_bIsTegra = false;
int QualityLevel::m_iQualityLevel = 5;

// Each list of models goes with a list of levels of the same length; an entry added to one needs
// its partner at the same position in the other.
const std::vector<int> QualityLevel::m_adrenoID = {200, 205, 220, 225, 302, 305, 320, 330, 405, 420, 430,
                                                   500, 512, 530, 540, 610, 612, 630, 690, 702, 720};
const std::vector<int> QualityLevel::m_adrenoQuality = {0, 0, 0, 0, 0, 1, 3, 4, 1, 5, 5, 1, 1, 5, 5, 1, 1, 5, 5, 1, 5};
const std::vector<int> QualityLevel::m_maliID = {31, 51, 57, 71, 52, 72, 76, 77, 90, 400, 450, 610, 628, 710, 760};
const std::vector<int> QualityLevel::m_maliQuality = {0, 0, 3, 0, 0, 0, 5, 5, 5, 0, 1, 2, 4, 5, 5};
const std::vector<int> QualityLevel::m_powerVRID = {520,  530,  531,  535,  540,  543,  544,  545,  554,  600,  6100, 6110, 6200,
                                                    6230, 6240, 6250, 6400, 6430, 6630, 7200, 7400, 7900, 8400, 8540, 9000};
const std::vector<int> QualityLevel::m_powerVRQuality = {0, 0, 0, 0, 1, 3, 3, 4, 4, 5, 0, 0, 0,
                                                         5, 0, 0, 5, 5, 5, 5, 0, 5, 0, 5, 0};
const std::vector<int> QualityLevel::m_tegraVRID = {2, 3, 4};
const std::vector<int> QualityLevel::m_tegraQuality = {0, 0, 1};

static constexpr int HighestLevel = static_cast<int>(QualityLevel::EQuality::EHighLOD_HighPP),
                     MediumLevel = static_cast<int>(QualityLevel::EQuality::EMedLOD_LowPP);

// `adreno (tm) 630` gives 630 and `mali-g76` gives 76. A name without digits, or with a number too
// large for an `int`, gives -1.
static int ModelNumber(const std::string& deviceName) {
    const size_t first = deviceName.find_first_of("0123456789");
    int number = -1;
    if (first != std::string::npos)
        if (std::from_chars(deviceName.data() + first, deviceName.data() + deviceName.size(), number).ec != std::errc())
            number = -1;
    return number;
}
// Takes the first model in the list that is not below the number: Adreno 619 lands on 630. A
// number above all of them gets the last entry, and -1 the first. The list must not be empty, or
// the index would be -1.
int QualityLevel::GetIndex(const std::string& deviceName, std::span<const int> models) {
    const int number = ModelNumber(deviceName);
    const auto found = std::ranges::find_if(models, [&](int model) { return model >= number; });
    return static_cast<int>(std::min<ptrdiff_t>(found - models.begin(), static_cast<ptrdiff_t>(models.size()) - 1));
}
int QualityLevel::GetQualityLevel(const std::string& deviceName, std::span<const int> models, std::span<const int> levels) {
    return levels[static_cast<size_t>(GetIndex(deviceName, models))];
}
int QualityLevel::GetQualityLevel(const std::string& deviceName) {
    const auto has = [&](const char* part) { return deviceName.find(part) != std::string::npos; };
    // Both flags are reset on each call, so they describe the last name asked for, which must be
    // in lower case to match.
    m_bIsMali = m_bIsTegra = false;
    if (has("adreno")) return GetQualityLevel(deviceName, m_adrenoID, m_adrenoQuality);
    if (has("mali")) {
        m_bIsMali = true;
        return GetQualityLevel(deviceName, m_maliID, m_maliQuality);
    }
    if (has("tegra")) {
        m_bIsTegra = true;
        return GetQualityLevel(deviceName, m_tegraVRID, m_tegraQuality);
    }
    // The short parts fit many names, so Adreno, Mali and Tegra must be tested first.
    for (const char* part : {"powervr", "sgx", "ge", "gt", "gm"})
        if (has(part)) return GetQualityLevel(deviceName, m_powerVRID, m_powerVRQuality);
    return has("intel") ? 4 : 0;
}
int QualityLevel::EstimateQualityLevel(const std::string& graphicsChipName, bool isHeldInHand) {
    struct Family {
        const char* Name;
        const std::vector<int>&GpuModelNumbers, &GpuQualityLevels;
    };
    for (const auto& [family, models, levels] : {Family{"adreno", m_adrenoID, m_adrenoQuality},
                                                 {"mali", m_maliID, m_maliQuality},
                                                 {"tegra", m_tegraVRID, m_tegraQuality},
                                                 {"powervr", m_powerVRID, m_powerVRQuality},
                                                 {"sgx", m_powerVRID, m_powerVRQuality}}) {
        const size_t begin = graphicsChipName.find(family);
        if (begin == std::string::npos) continue;
        const std::string name =
            graphicsChipName.substr(begin); // browsers may put other numbers before the name of the processor
        // the browser hides the real model and only names a similar one
        if (name.ends_with("or similar")) return MediumLevel;
        const int number = ModelNumber(name);
        if (std::ranges::count(models, number) > 0) return GetQualityLevel(name, models, levels);
        const auto next = static_cast<size_t>(GetIndex(name, models));
        // An unlisted model counts as one of the best only beyond a last entry of the highest
        // level or between two such entries. Adreno 650 lies between 630 and 690, both listed with
        // 5; 619 lies between 612 with 1 and 630 with 5, and gets `MediumLevel`.
        const bool isAmongBest =
            levels[next] == HighestLevel && (number > models[next] || (next > 0 && levels[next - 1] == HighestLevel));
        return isAmongBest ? HighestLevel : MediumLevel;
    }
    const auto has = [&](const char* part) { return graphicsChipName.find(part) != std::string::npos; };
    // Software renderers draw on the main processor and are slow. They must be caught here, or a
    // desktop computer would get `HighestLevel` below.
    if (graphicsChipName.empty() ||
        std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "swiftshader", "software"}, has))
        return 1;
    // the lists contain processors of phones only; an unknown one in a desktop computer is a graphics card, and fast enough
    return isHeldInHand ? MediumLevel : HighestLevel;
}
void QualityLevel::Initialize() {
    const std::string name = CUtilities::ToLower(Device::GraphicsName());
    GetQualityLevel(name); // only called to set `m_bIsMali` and `m_bIsTegra`
    int level = EstimateQualityLevel(name, IsMobileDevice());
    // The order sets the priority: memory and `ForceHighQuality` raise the level, the adaptive
    // limit may lower it again, and a `GraphicsTier` of 0 or more replaces it, even above that
    // limit.
    if ((m_bIsTegra && Device::MemoryInMegabytes() > 1500) || ForceHighQuality) level = HighestLevel;
    level = std::min(level, AdaptiveQuality::HighestQualityLevel());
    if (Application::Arguments().GraphicsTier >= 0) level = Application::Arguments().GraphicsTier;
    DebugUtils::Warning("GPU: " + name);
    DebugUtils::Warning("QUALITY LEVEL: " + std::to_string(level));
    DebugUtils::Warning("System Memory: " + std::to_string(Device::MemoryInMegabytes()));
    m_iQualityLevel = level;
}

DESCRIBE_ENUM(eQuality, VeryLow, Low, Medium, High, VeryHigh, Ultra)
