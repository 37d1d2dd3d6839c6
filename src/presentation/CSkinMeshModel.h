// One slot of an avatar, such as the head, the shirt or the bat. The slot's renderer gets its mesh and material from the
// catalogue by key.
#pragma once

class CCustomizePart;
class Renderer;
enum class CQBModelPlayer_EPlayerTier;

class CSkinMeshModel {
public:
    enum class EPlayerBodyPart { Bat, Bread, Body, Gloves, Hair, Head, Helmet, Logo, Pad, Progression, Shoes };

    Ref<Renderer> m_ModelSkinMeshRenderer;

    Ref<Renderer> ModelSkinMeshRenderer() const { return m_ModelSkinMeshRenderer; }
    void SetModelSkinMeshRenderer(Ref<Renderer> renderer) { m_ModelSkinMeshRenderer = renderer; }

    // The functions with `FromCatalogue` load asynchronously: the part appears in a later frame.
    void MakeBodyPartFromCatalogue(const std::string& a_Key, CQBModelPlayer_EPlayerTier a_Tier);
    void MakeJerseyNumberFromCatalogue(const std::string& a_Key, CQBModelPlayer_EPlayerTier a_Tier);
    void MakeBodyPart(const std::string& a_ResourceName, CQBModelPlayer_EPlayerTier a_Tier); // the part appears immediately
    void changeParts(const CCustomizePart* a_Part);
};
