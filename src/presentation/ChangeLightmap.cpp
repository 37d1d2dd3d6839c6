/*
 * Switches the scene to a stored set of baked lighting, and can also write such a set from the
 * scene's present state. Loading goes from a day mode to a folder, reads the JSON description and
 * its pictures, fills the static `Lightmaps` and finally gives the renderers new materials.
 * `GenerateLightmapInfoStore` goes the other way and reads those materials back through
 * `LightmapOf`. A set's `rendererInfos` match `renderers` by position alone, so that list must
 * keep its order between saving and loading.
 */
#include "presentation/ChangeLightmap.h"

#include "data/CGameSettings_Match.h"
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/DayConditionManager.h"

using Info = ChangeLightmap::RendererInfo;
using Harmonics = ChangeLightmap::SphericalHarmonics;
using Scenario = ChangeLightmap::LightingScenarioData;
DESCRIBE(LightMapConfig, m_DayMode, m_FolderName)
DESCRIBE(Harmonics, coefficients)
DESCRIBE(Info, lightmapIndex, lightmapOffsetScale)
DESCRIBE(Scenario, rendererInfos, lightmaps, lightmapsDir, lightmapsShadow, lightmapsMode, lightProbes)
DESCRIBE(ChangeLightmap, m_resourceFolder, m_LightMapConfig, m_SaveLightmapMode, loadLightMapMode, renderers, loadOnAwake,
         verbose)

std::vector<Lightmaps::Entry> Lightmaps::List;
std::vector<Lightmaps::Probe> Lightmaps::Probes;
int Lightmaps::Mode = 0;

static const std::string IndexProperty = "_LightMapIndex", OffsetProperty = "_LightMap_ST", TextureProperty = "_LightMap";

Lightmaps::RendererLightmap Lightmaps::LightmapOf(const Renderer& renderer) {
    // Reads back what `ApplyRendererInfo` stores in the first material, where the index is kept as
    // a float. Callers take an index of -1 to mean that the renderer has no lightmap.
    const Material* look = renderer.Materials.empty() ? nullptr : renderer.Materials.front().get();
    const auto* number = look && look->Shader() == "Baked" ? look->Find(IndexProperty) : nullptr;
    const auto* place = number ? look->Find(OffsetProperty) : nullptr;
    if (!number || !place) return {};
    return {static_cast<int>(std::get<float>(*number)), std::get<Vec4>(*place)};
}

void ChangeLightmap::Start() {
    if (!loadOnAwake) return;
    DayModeToLoad = CGameSettings::m_SelectedDayMode;
    Invoke(&ChangeLightmap::LoadSelectedLightmaps, 1);
}

void ChangeLightmap::Load(int dayMode) {
    const auto config = std::ranges::find(m_LightMapConfig, static_cast<DayMode>(dayMode), &LightMapConfig::m_DayMode);
    // A day without an entry leaves the current lighting in place.
    if (config != m_LightMapConfig.end()) Load(config->m_FolderName);
}
void ChangeLightmap::Load(std::string folder) {
    m_resourceFolder = std::move(folder);
    Load();
}
void ChangeLightmap::Load2() {
    Load(static_cast<int>(loadLightMapMode));
    Object().Get<DayConditionManager>()->UpdateDayConditions(static_cast<int>(loadLightMapMode));
}

const Scenario& ChangeLightmap::LoadJsonData() {
    // The leading `::` selects the global asset loader; without it, the name would refer to the
    // member functions.
    const auto text = ::Load<std::string>(m_resourceFolder + "/mapconfig");
    Scenario read;
    // Throws before the assignment below, so a failed read keeps the previous
    // `lightingScenariosData`.
    if (!text || !ReadJson(*text, read)) throw std::runtime_error("There is no lightmap set " + m_resourceFolder);
    return lightingScenariosData = std::move(read);
}

void ChangeLightmap::Load() {
    const Scenario& set = LoadJsonData();
    // The pictures are gathered in a local list, so an exception on the way, such as from `at`
    // when a direction map is not listed, leaves `Lightmaps::List` as it was.
    std::vector<Lightmaps::Entry> entries(set.lightmaps.size());
    const auto picture = [&](const std::string& name) { return ::Load<Texture>(m_resourceFolder + "/" + name); };
    for (size_t i = 0; i < entries.size(); ++i) {
        entries[i].Colour = picture(set.lightmaps[i]);
        if (set.lightmapsMode == 0) continue;
        entries[i].Direction = picture(set.lightmapsDir.at(i));
        // Shadow masks are optional: they count only if there is one name per lightmap, and an
        // empty name means that this lightmap has none.
        if (set.lightmapsShadow.size() == entries.size() && !set.lightmapsShadow[i].empty())
            entries[i].ShadowMask = picture(set.lightmapsShadow[i]);
    }
    LoadLightProbes();
    Lightmaps::List = std::move(entries); // set before `ApplyRendererInfo`, which looks up the lightmaps here
    Lightmaps::Mode = set.lightmapsMode;
    ApplyRendererInfo(set.rendererInfos);
}

void ChangeLightmap::LoadLightProbes() {
    std::vector<Lightmaps::Probe> probes;
    for (const Harmonics& given : lightingScenariosData.lightProbes) {
        // A probe has a fixed size, so a longer list would be copied past its end. One wrong
        // length rejects the whole list and the previous probes stay, because they are replaced
        // only after the loop.
        if (given.coefficients.size() != std::tuple_size_v<Lightmaps::Probe>)
            return DebugUtils::Warning("Warning, error when trying to load lightprobes for scenario ");
        std::ranges::copy(given.coefficients, probes.emplace_back().begin());
    }
    Lightmaps::Probes = std::move(probes);
}

void ChangeLightmap::ApplyRendererInfo(const std::vector<RendererInfo>& infos) {
    try {
        for (size_t i = 0; i < infos.size(); ++i) {
            // If the set lists more renderers than there are, `at` throws and the loop ends; the
            // renderers before that point keep their new materials.
            const Ref<Renderer>& renderer = renderers.at(i);
            // An empty entry is skipped but still uses up its position, so the later ones stay
            // matched.
            if (!renderer) continue;
            const Material before = renderer->Materials.empty() ? Material() : *renderer->Materials.front();
            const auto look = std::make_shared<Material>("Baked");
            // Only these properties survive the change of material. As they keep their names,
            // another set can be applied on top of this one.
            for (const char* name : {"_Color", "_TintColor", "_MainTex"})
                if (const auto* value = before.Find(name)) look->Set(name, *value);
            look->Set(IndexProperty, static_cast<float>(infos[i].lightmapIndex));
            look->Set(OffsetProperty, infos[i].lightmapOffsetScale);
            // An index of -1 turns into the largest `size_t` and fails the test below, so no
            // texture is set.
            const auto number = static_cast<size_t>(infos[i].lightmapIndex);
            if (number < Lightmaps::List.size()) look->Set(TextureProperty, Lightmaps::List[number].Colour);
            renderer->Materials = {look};
        }
    } catch (const std::exception& problem) {
        DebugUtils::Error(std::string("Error in ApplyRendererInfo:") +
                          (dynamic_cast<const std::out_of_range*>(&problem) ? "out_of_range" : "exception"));
    }
}

void ChangeLightmap::AssignRenderers() {
    renderers.clear();
    for (const Ref<Renderer>& renderer : FindAllInScenes<Renderer>())
        if (Lightmaps::LightmapOf(*renderer).Index != -1) renderers.push_back(renderer);
}

void ChangeLightmap::GenerateLightmapInfoStore() {
    Scenario made;
    made.lightmapsMode = Lightmaps::Mode;
    // Done before the infos are collected, so that `renderers` and `rendererInfos` end up with the
    // same length and order.
    std::erase_if(renderers,
                  [](const Ref<Renderer>& renderer) { return !renderer || Lightmaps::LightmapOf(*renderer).Index == -1; });
    const auto name = [](size_t number, const char* kind) { return "Lightmap-" + std::to_string(number) + kind; };
    std::vector<size_t> used; // the scene's lightmaps in the order in which the renderers use them
    for (const Ref<Renderer>& renderer : renderers) {
        RendererInfo info;
        const Lightmaps::RendererLightmap place = Lightmaps::LightmapOf(*renderer);
        const auto number = static_cast<size_t>(place.Index);
        if (number < Lightmaps::List.size()) {
            auto known = std::ranges::find(used, number);
            // Lightmaps are renumbered by first use: renderers with lightmaps 4, 2 and 4 make
            // `used` {4, 2} and get the indices 0, 1 and 0. `known` is assigned again because the
            // insertion may move the list.
            if (known == used.end()) known = used.insert(used.end(), number);
            info = {static_cast<int>(known - used.begin()), place.LightmapScaleAndOffset};
        }
        // Also runs for a number outside the list, with a default info, because leaving one out
        // would shift all that follow.
        made.rendererInfos.push_back(info);
    }
    for (const size_t number : used) {
        made.lightmaps.push_back(name(number, "_light"));
        if (made.lightmapsMode == 0) continue;
        made.lightmapsDir.push_back(name(number, "_dir"));
        // The empty name keeps this list as long as `lightmaps`; otherwise `Load` would ignore all
        // shadow masks.
        made.lightmapsShadow.push_back(Lightmaps::List[number].ShadowMask ? name(number, "_shadowmask") : "");
    }
    for (const Lightmaps::Probe& probe : Lightmaps::Probes) made.lightProbes.push_back({{probe.begin(), probe.end()}});
    const auto config = std::ranges::find(m_LightMapConfig, m_SaveLightmapMode, &LightMapConfig::m_DayMode);
    // Without an entry for the mode, the set is written to the folder that was used last.
    if (config != m_LightMapConfig.end()) m_resourceFolder = config->m_FolderName;
    lightingScenariosData = made;
    WriteJsonFile(GetResourcesDirectory(m_resourceFolder), WriteJson(made));
}

void ChangeLightmap::WriteJsonFile(const std::string& path, const std::string& text) {
    // The parts are joined as they are, so one of them has to supply the separator.
    absoluteName = path + jsonFileName;
    GameDataFolder::Write(absoluteName, text);
}
// A file that cannot be read gives the same empty text as an empty file.
std::string ChangeLightmap::GetJsonFile(const std::string& path) const { return GameDataFolder::Read(path).value_or(""); }
