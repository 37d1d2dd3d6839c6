// What the catalogue holds for a slot of an avatar: a mesh and its look, one for each tier that has its own.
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
    bool WasWorn = false; // since people were last dressed for a match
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
