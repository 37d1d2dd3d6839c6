// One slot of an avatar's body: the renderer that shows a head, a shirt or a bat, dressed from the catalogue by key.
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

    void MakeBodyPartFromCatalogue(const std::string& a_Key, CQBModelPlayer_EPlayerTier a_Tier); // seen in a later frame
    void MakeJerseyNumberFromCatalogue(const std::string& a_Key, CQBModelPlayer_EPlayerTier a_Tier);
    void MakeBodyPart(const std::string& a_ResourceName, CQBModelPlayer_EPlayerTier a_Tier); // at once
    void changeParts(const CCustomizePart* a_Part);
};
