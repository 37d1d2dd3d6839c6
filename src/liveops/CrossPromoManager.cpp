#include "liveops/CrossPromoManager.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/CSendEmail.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"

using Tavmo::Framework::PlatformServices::PlatformServices;
using enum VQ_UIPage_EUIPageId;

namespace {
struct BrimLuxCrossPromoModel {
    std::vector<MatchSchedule> matchSchedules;
};
} // namespace
DESCRIBE(MatchSchedule, matchId, startTimeEpoch, endTimeEpoch, matchName, teamA, teamB, venue, desc, popupLimit)
DESCRIBE(BrimLuxCrossPromoModel, matchSchedules)
DESCRIBE(CrossPromoCurrentDayMatchInfo, matchId, popupCount)

bool CrossPromoManager::IsBrimluxPromoEnabled() {
    if (const auto data = PlatformServices::TitleData()) return data->IsBrimluxPromoEnabled();
    DebugUtils::Error("TitleDataService is not available");
    return false;
}
std::optional<MatchSchedule> CrossPromoManager::FetchLiveGameMatchSchedule() {
    const auto schedule = LiveDocument::Read<BrimLuxCrossPromoModel>(m_CrossPromoKey);
    if (!schedule) return {};
    const int64_t now = DateTime::Utc().Seconds;
    const auto& matches = schedule->matchSchedules;
    const auto live = std::ranges::find_if(
        matches, [&](const MatchSchedule& match) { return match.startTimeEpoch <= now && now <= match.endTimeEpoch; });
    return live == matches.end() ? std::nullopt : std::optional(*live);
}
void CrossPromoManager::CheckForBrimluxLiveMatch() {
    if (!IsBrimluxPromoEnabled()) return;
    const auto match = FetchLiveGameMatchSchedule();
    if (!match) return;
    CrossPromoCurrentDayMatchInfo info;
    const std::string kept = Preferences::Get(m_BrimluxPromoKey, "");
    if (!kept.empty() && !ReadJson(kept, info)) return;
    if (info.matchId != match->matchId)
        info = {match->matchId, 0};
    else if (info.popupCount >= match->popupLimit)
        return;
    ShowPopup(info);
}
void CrossPromoManager::ShowPopup(CrossPromoCurrentDayMatchInfo info) {
    if (!VQ_UIManager::Instance()->GetPagebyID(BRIMLUX_PROMO_POPUP_PAGE)) return;
    VQ_UIManager::Instance()->ShowPage(BRIMLUX_PROMO_POPUP_PAGE);
    ++info.popupCount;
    Preferences::Set(m_BrimluxPromoKey, WriteJson(info));
}

void CBrimluxPromoPopup::Init() {
    VQ_UIPage::Init();
    BrimluxURL = PlatformServices::TitleData() ? PlatformServices::TitleData()->BrimluxtURL() : "";
    const auto match = CrossPromoManager::FetchLiveGameMatchSchedule();
    MatchPages::WriteText(m_MatchText, match ? match->matchName : "");
}
void CBrimluxPromoPopup::OnClickOpenBrimlux() {
    MenuSounds::PlayClick();
    OpenBrimluxInAndroid(BrimluxURL.empty() ? BrimluxDefaultURL : BrimluxURL, BrimluxBundleIDOrLinkUrl);
    VQ_UIManager::Instance()->HidePage(m_PageId);
}
void CBrimluxPromoPopup::OnClickClose() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}
// Other apps cannot be started from here, so the store's page always opens.
void CBrimluxPromoPopup::OpenBrimluxInAndroid(const std::string& storeLink, const std::string& package) {
    DebugUtils::Log("There is no app " + package + " here: its store page opens");
    Links::OpenIfOnOwnDomain(storeLink);
}

DESCRIBE(CBrimluxPromoPopup, m_MatchText)
DESCRIBE_ACTIONS(CBrimluxPromoPopup, OnClickOpenBrimlux, OnClickClose)
