#pragma once

class Material;
class Renderer;
struct Texture;

struct CBannerObject { // one advertising surface of a ground
    std::vector<Ref<Renderer>> m_ListMeshRender, m_ListSkinMeshRender;
    std::shared_ptr<Material> m_Material;
    std::shared_ptr<Texture> m_Texture; // of downloaded ones
    std::string m_strTextureName;       // pairs a ground's banner with its downloaded picture
};

class CBanners : public Behaviour { // on each downloaded set of them
public:
    std::vector<std::shared_ptr<CBannerObject>> m_ListOfBanners;
};
