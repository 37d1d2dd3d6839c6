#pragma once

// name of the object and type of the component, such as "Hub (CGameModuleHandler)"
std::string NameAndTypeOf(const Behaviour& component);
