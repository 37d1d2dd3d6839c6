/*
 * The getters read the shared `QWTeamData` record on every call, so later changes to that record
 * show through existing teams. The record passed to the constructor must not be null. The icon is
 * the exception: `DataManager` looks it up by the team's id.
 */
#include "data/CQBTeam.h"

#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/QWTeamData.h"

CQBTeam::CQBTeam(std::shared_ptr<QWTeamData> team) : _team(std::move(team)) {}
int CQBTeam::ID() const { return _team->ID; }
const std::string& CQBTeam::TeamName() const { return _team->Name; }
const std::string& CQBTeam::ScroeBoardName() const { return _team->ScoreboardName; }
std::vector<int>& CQBTeam::Players() const { return _team->Players; }
const std::string& CQBTeam::AssetExtension() const { return _team->AssetExtension; }
CQBTeam::ETeamModeType CQBTeam::m_ModeType() const { return _team->Type; }
std::shared_ptr<const Sprite> CQBTeam::m_teamIcon() const { return DataManager::Instance()->GetTeamIconByID(ID()); }
