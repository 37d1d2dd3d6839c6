/*
 * Plain records for the unlocking and entry cost of tournaments, and for the app's minimum
 * version.
 */
#pragma once

// Declared without enumerators, which is enough to hold values by value and start them at zero
// with {}.
enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;

enum class TournamentEntryType { NONE, COINS, IAP, PREMIUM_CURRENCY, IN_GAME_CURRENCY, IN_GAME_CURRENCY_OR_WATCH_ADS };

struct TournamentUnlockData {
    std::string tournamentTitle, tournamentID;
    bool isComingSoon = false;
    int unlockeAtXP = 0;
    std::string lockText, comingSoonText;
    int entryCost = 0;
    // The empty braces give the first enumerator, NONE, so its place in the enum matters.
    TournamentEntryType entryCostCurrencyType{};
    std::string androidPurchaseID, iOSPurchaseID;
    CGameSettings_TeamIdMode m_TournamentTeamID{};
    CGameSettings_ETournamentMode m_TournamentMode{};
    bool m_LockOnReset = false;
};
struct TournamentData {
    std::vector<TournamentUnlockData> tournamentUnlockData;
};
struct AppConfigData {
    std::string app_min_version;
    std::string force_update_text; // "{app_min_version}" in the text is replaced with the version
};
