#pragma once

class Renderer;

class CBat : public Behaviour {
public:
    Ref<Renderer> m_SkinnedMeshRenderer;
    Ref<SceneObject> m_RootBone, m_BatBoneTip;
};
