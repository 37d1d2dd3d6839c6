#pragma once

struct CActiveObject { // a scene object that is switched on (`m_Active`) or off together with others
    Ref<SceneObject> m_Object;
    bool m_Active = false;
};
