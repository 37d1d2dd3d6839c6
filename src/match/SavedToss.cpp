#include "match/SavedToss.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Sides.h"
#include "platform/storage/Storage.h"
#include <fmt/format.h>
#include <sstream>

namespace S = CGameSettings;

namespace {
std::string TossKeyOf(const std::string& matchFile) { return "Toss_" + matchFile; }
} // namespace

void SavedToss::Save() const {
    // An empty file name means that the match is not saved, so its toss need not be saved, either.
    const std::string file = S::GetMatchFileName();
    if (file.empty()) return;
    const int bats = DoesUserBatFirst ? *DoesUserBatFirst : -1;
    Preferences::Set(TossKeyOf(file), fmt::format("{} {} {:d} {}", S::UserTeamID(), S::OppoTeamID(), HasUserWonToss, bats));
}
std::optional<SavedToss> SavedToss::Load() {
    const std::string file = S::GetMatchFileName();
    if (file.empty()) return {};
    std::istringstream text(Preferences::Get(TossKeyOf(file), ""));
    int user = 0, opponent = 0, won = 0, bats = -1;
    if (!(text >> user >> opponent >> won >> bats) || user != S::UserTeamID() || opponent != S::OppoTeamID()) return {};
    SavedToss toss{won == 1, {}};
    if (bats >= 0) toss.DoesUserBatFirst = bats == 1;
    // This save is invalid: if the user has lost the toss, the AI's choice is always saved with it.
    if (!toss.HasUserWonToss && !toss.DoesUserBatFirst) return {};
    return toss;
}
void SavedToss::Delete(const std::string& matchFile) {
    if (Preferences::Has(TossKeyOf(matchFile))) Preferences::Delete(TossKeyOf(matchFile));
}
