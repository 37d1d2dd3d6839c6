// Effects over the finished picture.
#pragma once

struct PostProcessSettings {
    std::string m_Path; // its own
};
class PostProcessingScriptable : public Behaviour {
public:
    std::shared_ptr<PostProcessSettings> m_PPSettings;
    std::string m_PPSettingsPath;
    void Refresh();
    void SetShaderParams();
};
