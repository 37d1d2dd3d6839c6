#pragma once

std::string TypeNameOf(const std::type_info& type); // the name with its namespace, such as "QB::CQBGameManager"
// name of the object and type of the component, such as "Hub (CGameModuleHandler)"
std::string NameAndTypeOf(const Behaviour& component);
