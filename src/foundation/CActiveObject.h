#pragma once

struct CActiveObject { // a scene object, and whether it shall be active
    Ref<SceneObject> m_Object;
    bool m_Active = false;
};
