#pragma once

class Material;
class Renderer;
struct Texture;

struct CBannerObject { // one advertising board of a ground
    std::vector<Ref<Renderer>> m_ListMeshRender, m_ListSkinMeshRender;
    std::shared_ptr<Material> m_Material;
    std::shared_ptr<Texture> m_Texture; // only set for downloaded banners
    std::string m_strTextureName;       // the name by which the ground's board finds its downloaded texture
};

class CBanners : public Behaviour { // a component of each downloaded set of banners
public:
    std::vector<std::shared_ptr<CBannerObject>> m_ListOfBanners;
};
