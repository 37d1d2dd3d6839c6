// These classes combine several renderers into one, so that a character model of many parts needs only one draw call. The models
// of a match do not use them.
#pragma once
#include "foundation/CObjectBehaviour.h"

class Material;
class Renderer;
struct Mesh;
struct Texture;

struct TextureAtlas {
    std::shared_ptr<Texture> Picture;
    std::vector<Rect> Regions; // region of each texture in the atlas, from 0 to 1
    static TextureAtlas Pack(const std::vector<std::shared_ptr<const Texture>>& textures, int longestSide);
    // converts a coordinate of the texture, which may repeat, into one of the atlas
    static Vec2 ToAtlasCoordinates(const Rect& part, Vec2 point);
};

class RendererCombiner : public CObjectBehaviour {
public:
    // `destroy` removes the original renderers, `enable` hides them. If the two flags are equal, the originals stay visible.
    bool destroy = false, enable = true;
    int maxAtlasSize = 2048;
    std::vector<Ref<Renderer>> m_lstOfSkinMeshRenderer;
    std::string m_strShader, m_strFolderName; // shader of the combined renderer; the folder name is unused

protected:
    // Merges the meshes. A joint that several parts share is only added once.
    static std::shared_ptr<Mesh> Merge(const std::vector<Ref<Renderer>>& parts, std::vector<Ref<SceneObject>>& joints);
    void RemoveOriginalRenderers(const std::vector<Ref<Renderer>>& parts) const;
    Renderer& AddCombinedRenderer(std::shared_ptr<Mesh> mesh, std::vector<Ref<SceneObject>> joints,
                                  std::shared_ptr<Material> material);
};

class CCombineAndAtlas : public RendererCombiner { // combines meshes, and their textures into one atlas
public:
    bool hasNormalMaps = true, inverseNormals = true;
    CCombineAndAtlas() { m_strShader = "Lit"; }
    void OnStart() override;
    void CombineSMRs(const std::vector<Ref<Renderer>>& renderers, const std::string& shader);
    void CombineSkinMeshRendererTypeOne(const std::vector<Ref<Renderer>>& renderers, const std::string& shader);

private:
    void Combine(const std::vector<Ref<Renderer>>& parts, const std::string& shader, bool isInsideOut);
};

class CCombineShadowMesh : public RendererCombiner { // combines meshes that only cast a shadow and need no textures
public:
    CCombineShadowMesh() { m_strShader = "Lit"; }
    void CombineSkinMeshRendererTypeOne(const std::vector<Ref<Renderer>>& renderers, const std::string& shader);

protected:
    void Start() override { CombineSkinMeshRendererTypeOne(m_lstOfSkinMeshRenderer, m_strShader); }
};
