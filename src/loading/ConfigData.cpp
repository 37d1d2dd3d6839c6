/*
 * Turns the "Config" document into live game settings. The constructor that takes JSON writes the
 * reward and leaderboard numbers straight into the `CGameSettings` globals and keeps the
 * visibility flag in the object, so building a `ConfigData` from a document has a global effect.
 * `LoadData` and `LoadDataCallBack` both hand the base class the same factory,
 * `ConstructorMethod_JSON`, which leads to that constructor.
 */
#include "loading/ConfigData.h"
#include "data/CGameSettings_Online.h"
#include "flow/GameProgram.h"
#include "foundation/CUtilities_Text.h"
#include "loading/DefaultTables.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "services/NetworkManager.h"

ConfigData::ConfigData() {
    m_masterType = EMasterType::Config;
    m_iVersion = -1;
}
ConfigData::ConfigData(const JSON& document) {
    m_masterType = EMasterType::Config;
    if (!NetworkManager::Instance().IsOnline()) return; // the game settings keep their values while the device is offline
    // The flag is compared as lower-case text, so "True" and "TRUE" also switch it on, while
    // another text, such as "yes", leaves it off.
    const bool isVisible = CUtilities::ToLower(document["sotd_visible"].AsString()) == "true";
    const JSON rewards = document["multiplayer_rewards"];
    namespace S = CGameSettings;
    const std::initializer_list<std::pair<const char*, int*>> settings{
        {"winner", &S::REWARD_PRICE_WINNER},
        {"runner_up", &S::REWARD_PRICE_RUNNER_UP},
        {"3_to_10", &S::REWARD_PRICE_3_TO_10},
        {"top_20_percent", &S::REWARD_PRICE_TOP_20_PERCENT},
        {"top_50_percent", &S::REWARD_PRICE_TOP_50_PERCENT},
        {"multiplayer_initial_score", &S::MultiplayerInitialScore},
        {"leaderboard_max_record_show", &S::LeaderboardMaxRecordToShow},
        {"leaderboard_challanger_max_record_show", &S::LeaderboardChallangersMaxRecordToShow},
        {"time_to_not_access_league", &S::TIME_TO_NOT_ACCESS_LEAGUE}};
    std::vector<int> values;
    // reads all values first: an invalid one throws, which must leave every setting unchanged
    for (const auto& [key, setting] : settings) values.push_back(ReadInteger(rewards, key));
    // `values` was filled in the order of `settings`, so index i pairs a number with its target.
    for (size_t i = 0; i < values.size(); ++i) *std::next(settings.begin(), static_cast<ptrdiff_t>(i))->second = values[i];
    m_SOTDVisible = isVisible;
}
void ConfigData::LoadData() {
    Load<ConfigData>(Shared(), VersionData::Instance().m_iConfigVersion, ConstructorMethod_JSON);
    if (const auto program = GameProgram::Instance(); program && program->m_DefaultConfigData)
        program->m_DefaultConfigData->setDefaultData(Instance());
}
void ConfigData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<ConfigData>(a_StrData, Shared(), ConstructorMethod_JSON);
}

DESCRIBE(ConfigData, m_iVersion, m_SOTDVisible)
