#pragma once

struct Texture;

struct CBannerObject { // a picture on the boards of a ground
    std::string m_strTextureName;
    std::shared_ptr<const Texture> m_Texture;
};
