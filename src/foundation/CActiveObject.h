#pragma once

struct CActiveObject { // an object and the state that it is to take
    Ref<SceneObject> m_Object;
    bool m_Active = false;
};
