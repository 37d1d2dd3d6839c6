// Loads precomputed light (lightmaps and light probes), one set for each time of day.
#pragma once
#include "platform/maths/Maths.h"

class Renderer;
enum class DayMode;
struct Texture;

struct LightMapConfig {
    ::DayMode m_DayMode{};
    std::string m_FolderName;
};

// The lightmaps and light probes in use. A renderer with a lightmap has its own material with the shader "Baked".
struct Lightmaps {
    struct Entry {
        std::shared_ptr<const Texture> Colour, Direction, ShadowMask;
    };
    struct RendererLightmap {
        int Index = -1;
        Vec4 LightmapScaleAndOffset{1, 1, 0, 0};
    };
    using Probe = std::array<float, 27>;
    static std::vector<Entry> List;
    static std::vector<Probe> Probes;
    static int Mode; // 0: the lightmaps have colours only; else also directions and shadow masks
    static RendererLightmap LightmapOf(const Renderer& renderer);
};

class ChangeLightmap : public Behaviour {
public:
    struct SphericalHarmonics {
        std::vector<float> coefficients = std::vector<float>(27);
    };
    struct RendererInfo {
        int lightmapIndex = 0;
        Vec4 lightmapOffsetScale{0};
    };
    struct LightingScenarioData {
        std::vector<RendererInfo> rendererInfos;
        std::vector<std::string> lightmaps, lightmapsDir, lightmapsShadow;
        int lightmapsMode = 0;
        std::vector<SphericalHarmonics> lightProbes;
    };

    std::string jsonFileName = "mapconfig.txt", m_resourceFolder = "LightMapData_1", absoluteName;
    std::vector<LightMapConfig> m_LightMapConfig;
    ::DayMode m_SaveLightmapMode{}, loadLightMapMode{};
    std::vector<Ref<Renderer>> renderers;
    LightingScenarioData lightingScenariosData;
    bool loadOnAwake = false, verbose = false;

    const std::string& resourceFolder() const { return m_resourceFolder; }
    void Load(int dayMode);
    void Load(std::string folder);
    void Load();
    void Load2(); // sets up the time of day in `loadLightMapMode`: lightmaps, lights and materials
    const LightingScenarioData& LoadJsonData();
    void LoadLightProbes();
    void ApplyRendererInfo(const std::vector<RendererInfo>& infos);

    // These functions save precomputed light. The game itself only loads it.
    void GenerateLightmapInfoStore();
    void AssignRenderers();
    void WriteJsonFile(const std::string& path, const std::string& text);
    std::string GetJsonFile(const std::string& path) const;
    static std::string GetResourcesDirectory(const std::string& folder) { return "Resources/" + folder + "/"; }

protected:
    void Start() override;

private:
    void LoadSelectedLightmaps() { Load(static_cast<int>(DayModeToLoad)); }
    ::DayMode DayModeToLoad{};
};
