// What the catalogue holds for one slot of an avatar, such as the head: a mesh and its textures, once for each tier that looks
// different.
#pragma once
#include "foundation/CObjectBehaviour.h"

class Material;
struct Mesh;
struct Texture;
enum class CQBModelPlayer_EPlayerTier;

class CCustomizePart {
public:
    CQBModelPlayer_EPlayerTier m_PlayerTier{};
    std::shared_ptr<const Mesh> m_Mesh;
    std::shared_ptr<const Texture> m_Texture, m_NormalMapTexture, m_MatcapTexture;
    std::string m_ShaderName;
    std::shared_ptr<Material> m_Material;
};

class CCustomizeBodyPart : public CObjectBehaviour {
public:
    std::vector<CCustomizePart> m_lstOfTier;
    bool WasRecentlyWorn = false; // true if the part was worn when `UnloadUnwornBodyParts` last ran, or has been put on since
};
class CCustomizeBat : public CCustomizeBodyPart {};
class CCustomizeBeard : public CCustomizeBodyPart {};
class CCustomizeBody : public CCustomizeBodyPart {};
class CCustomizeCap : public CCustomizeBodyPart {};
class CCustomizeGloves : public CCustomizeBodyPart {};
class CCustomizeGoggles : public CCustomizeBodyPart {};
class CCustomizeHair : public CCustomizeBodyPart {};
class CCustomizeHead : public CCustomizeBodyPart {};
class CCustomizeHelmet : public CCustomizeBodyPart {};
class CCustomizeLogo : public CCustomizeBodyPart {};
class CCustomizePad : public CCustomizeBodyPart {};
class CCustomizeProgression : public CCustomizeBodyPart {};
class CCustomizeShoes : public CCustomizeBodyPart {};
