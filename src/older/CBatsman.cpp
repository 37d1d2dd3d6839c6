#include "batting/CBatsman.h"

bool CBatsman::IsAnimationFromBlendTree(const std::string& a_AnimationName, const std::string& a_GridName) {
    const auto has = [&](std::string_view part) { return a_AnimationName.find(part) != std::string::npos; };
    return has(a_GridName) && !(has("_el_") && has("_er_"));
}
