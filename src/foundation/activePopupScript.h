#pragma once
#include "platform/maths/Maths.h"

class Label;
class Picture;

// Shows a line of text that appears, moves and fades out.
class activePopupScript : public Behaviour {
public:
    static void popUp(std::string_view text, Ref<SceneObject> toast, Ref<Label> label, Ref<Picture> shadow, Vec3 from, Vec3 to,
                      float seconds);
};
