#pragma once

std::string TypeText(const std::type_info& type); // "QB::CQBGameManager"
std::string TextOf(const Behaviour& component);   // "Hub (CGameModuleHandler)"
