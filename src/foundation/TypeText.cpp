#include "foundation/TypeText.h"

std::string NameAndTypeOf(const Behaviour& component) {
    return component.Object().Name + " (" + TypeNameOf(typeid(component)) + ")";
}
