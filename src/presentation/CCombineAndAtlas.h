// Makes one renderer of several, so that a figure of many parts is drawn at once. Figures of the match come in one piece already;
// these serve models that do not.
#pragma once
#include "foundation/CObjectBehaviour.h"

class Material;
class Renderer;
struct Mesh;
struct Texture;

struct TextureAtlas {
    std::shared_ptr<Texture> Picture;
    std::vector<Rect> Parts; // of the picture, 0 to 1, in the order of the textures
    static TextureAtlas Of(const std::vector<std::shared_ptr<const Texture>>& textures, int longestSide);
    static Vec2 Into(const Rect& part, Vec2 point); // a point of a texture that repeats
};

class CombinedRenderers : public CObjectBehaviour {
public:
    bool destroy = false, enable = true; // what becomes of the parts: gone, or switched off; with both they stay
    int maxAtlasSize = 2048;
    std::vector<Ref<Renderer>> m_lstOfSkinMeshRenderer;
    std::string m_strShader, m_strFolderName; // the shader; a name for what is made

protected:
    // A joint that several parts share counts once.
    static std::shared_ptr<Mesh> Merge(const std::vector<Ref<Renderer>>& parts, std::vector<Ref<SceneObject>>& joints);
    void Retire(const std::vector<Ref<Renderer>>& parts) const;
    Renderer& Put(std::shared_ptr<Mesh> mesh, std::vector<Ref<SceneObject>> joints, std::shared_ptr<Material> material);
};

class CCombineAndAtlas : public CombinedRenderers { // with their textures in one
public:
    bool hasNormalMaps = true, inverseNormals = true;
    CCombineAndAtlas() { m_strShader = "Lit"; }
    void OnStart() override;
    void CombineSMRs(const std::vector<Ref<Renderer>>& renderers, const std::string& shader);
    void CombineSkinMeshRendererTypeOne(const std::vector<Ref<Renderer>>& renderers, const std::string& shader);

private:
    void Combine(const std::vector<Ref<Renderer>>& parts, const std::string& shader, bool turnsOver);
};

class CCombineShadowMesh : public CombinedRenderers { // for a shadow, which needs no pictures
public:
    CCombineShadowMesh() { m_strShader = "Lit"; }
    void CombineSkinMeshRendererTypeOne(const std::vector<Ref<Renderer>>& renderers, const std::string& shader);

protected:
    void Start() override { CombineSkinMeshRendererTypeOne(m_lstOfSkinMeshRenderer, m_strShader); }
};
