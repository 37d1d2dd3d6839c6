// What the pages around the user's squad have in common.
#pragma once
#include "data/CGameSettings_Cards.h"

class CQBModelPlayer;
class Label;
class Picture;
struct PlayerCard;

namespace SquadPages {
CGameSettings::PlayerCards Copy(const CGameSettings::PlayerCards& cards); // to change, before it is stored as a whole
Task<CGameSettings::PlayerCards> Cards();                                 // a copy of the user's, never null
const PlayerCard* CardOf(const CGameSettings::PlayerCards& cards, int playerId);
std::vector<int> Eleven(const CGameSettings::PlayerCards& cards); // who plays: every page asks the cards
int Overseas(const CGameSettings::PlayerCards& cards);            // in the eleven
// One goes out of the eleven, the other takes his place in the order and, where he had it, the captaincy.
bool Exchange(CGameSettings::PlayerCards& cards, int leaves, int comes);

std::shared_ptr<CQBModelPlayer> PlayerOf(int playerId); // null for somebody whom the player database does not know
std::string NameOf(int playerId);                       // the one that the user gave him, where he did
void WriteName(const Ref<Label>& first, const Ref<Label>& last, const std::string& name);
void ShowPicture(const Ref<Picture>& picture, int playerId); // hidden where there is no photograph
void ShowRole(const Ref<Picture>& sign, int playerId);
void Introduce(int playerId, const Ref<Picture>& photograph, const Ref<Picture>& role, const Ref<Label>& first,
               const Ref<Label>& last);
void Clear(const Ref<SceneObject>& holder);
void TellPoor(); // this costs more coins than the user has
void FloatText(const char* text);
void TakeOver(const CGameSettings::PlayerCards& cards); // starting values for whoever is new in the user's squad
} // namespace SquadPages
