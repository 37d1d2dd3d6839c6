#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/DataManager.h"
#include "data/ModeEnums.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "flow/GameModes.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/GameEvents.h"
#include "match/GameplayManager.h"
#include "match_screens/CNewTossPage.h"
#include "match_screens/MatchPages.h"
#include "officials/StadiumLayoutCutScene.h"
#include "officials/TossManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/MeshBuilder.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/figure/AnimationSheet.h"

namespace {
constexpr float CommentaryDelay = 0.5f, FlightSeconds = 1.5f, Height = 2.6f;
constexpr Vec3 Thumb{0.28f, 1.15f, 0.2f}; // the umpire's
constexpr float Lens = 60;
constexpr float Flick = 0.4f;             // seconds until his thumb sends the coin up
enum Actor : size_t { UserCaptain, Umpire, OtherCaptain };
} // namespace

void TossManager::Awake() {
    if (m_Actors && !m_Actors->Figures.empty()) {
        const auto mode = CGameFSM::S_FSM->CurrentGameMode; // as they are dressed in the match
        const char* kind = mode == CGameFSM::EGameMode::TestMatch ? "_Test" : mode == CGameFSM::EGameMode::WorldCup23 ? "_2023" : "";
        const int own = CGameSettings::UserTeamID(), other = CGameSettings::OppoTeamID();
        m_Actors->Figures[UserCaptain].Side = MatchPages::KitOf(own) + kind;
        m_Actors->Figures[OtherCaptain].Side = MatchPages::KitOf(other, own) + kind;
        Run(DressCaptain(UserCaptain, CGameSettings::UserTeamID()));
        Run(DressCaptain(OtherCaptain, CGameSettings::OppoTeamID()));
    }
    GameEvents::onUserTossEvent.Add(this, [this] { OnTossEnter(); });
    GameEvents::onUserBattingEvent.Add(this, [this] { OnChoice(true); });
    GameEvents::onUserNotBattingEvent.Add(this, [this] { OnChoice(false); });
}
void TossManager::Start() {
    const auto game = CGameFSM::S_FSM;
    if (const auto camera = game->m_mainCamera; camera && m_View) {
        camera->SetEnabled(true);
        camera->Object().SetPosition(m_View->Position());
        camera->Object().SetRotation(m_View->Rotation());
        camera->FieldOfView = Lens; // the match before has left another one
    }
    for (const auto& actor : Object().Children())
        if (const auto shadow = actor->Find("BlobShadow")) shadow->SetActive(true);
    if (m_Coin && m_Coin->Get<Renderer>()) {
        MeshBuilder builder;
        builder.Cylinder({0, -0.004f, 0}, {0, 0.004f, 0}, 0.04f, ColourFromHtml("#ffd55c"), 24);
        m_Coin->Get<Renderer>()->Shape = builder.Finish();
    }
    if (m_FlyOver && m_FlyOver->NeedToShowCutscene())
        Invoke(&TossManager::BeginFlyOver, 0.5f);
    else
        BeginToss();
    GameplayManager::Instance()->EnableBowlingMarker(false);
}
void TossManager::BeginFlyOver() {
    GameEvents::OnUserSkipsStadiumCutsceneEvent.Add(this, [this] { BeginToss(); });
    const bool isKnown = CGameSettings::StadiumLayoutCutscenePlayed(); // the first one is seen to its end
    m_FlyOver->Object().SetActive(true);
    float seconds = 0;
    m_FlyOver->ShowCutscene(seconds);
    if (const auto page = TossPage()) page->ToggleStadiumCutsceneSkipButton(isKnown);
    Invoke(&TossManager::BeginToss, seconds);
}
void TossManager::BeginToss() {
    CancelInvokes();
    if (m_FlyOver) m_FlyOver->Object().SetActive(false);
    Invoke(&TossManager::PlayTossCommentary, CommentaryDelay);
    Invoke(&TossManager::ShowTossUI, _tossUIDelay);
}
Ref<CNewTossPage> TossManager::TossPage() const {
    return VQ_UIManager::Instance()->GetPage<CNewTossPage>(VQ_UIPage_EUIPageId::TossResult_PAGE);
}
void TossManager::ShowTossUI() {
    const auto page = TossPage();
    if (!page) return;
    if (CGameFSM::S_FSM->CurrentGameMode == CGameFSM::EGameMode::CustomSuperOver)
        page->OnClickHeadTail(); // nobody calls
    else
        page->OnTossDelay();
}
void TossManager::PlayTossCommentary() {
    Commentary::Say(CGameSoundManager_CommentaryType::toss);
    if (const auto page = TossPage()) page->ToggleStadiumCutsceneSkipButton(false);
}
Routine TossManager::DressCaptain(size_t who, int teamId) {
    const auto data = DataManager::Instance();
    const int id = data ? co_await data->GetCaptainIdFromPlayerCards(teamId) : -1;
    const auto player = id < 0 ? nullptr : data->GetPlayerDataById(id);
    if (!player || !m_Actors || who >= m_Actors->Figures.size()) co_return;
    m_Actors->Figures[who].Head = NameOf(player->ModelData->PlayerHeadType);
    m_Actors->Figures[who].Number = player->ModelData->JerseyNumber;
    m_Actors->DressAnew(who);
}
void TossManager::OnChoice(bool isUserBatting) { // who bats first claps his hands, the other one sends his men to their places
    if (!m_Actors) return;
    m_Actors->Act(UserCaptain, isUserBatting ? "clap_short" : "point_field");
    m_Actors->Act(OtherCaptain, isUserBatting ? "point_field" : "clap_short");
    m_Actors->Act(Umpire, "talk");
}
void TossManager::OnTossEnter() {
    if (m_Actors) {
        m_Actors->Act(Umpire, "toss_coin");
        for (const size_t captain : {UserCaptain, OtherCaptain}) m_Actors->Act(captain, "watch_coin");
    }
    Invoke(&TossManager::ThrowCoin, Flick);
}
void TossManager::ThrowCoin() {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX::Type::sfx_cricket_inGame_coin_toss);
    if (!m_Coin) return;
    m_Coin->SetActive(true);
    TweenValue(&Object(), 0.0f, 1.0f, FlightSeconds, [coin = m_Coin](float way) {
        if (!coin) return;
        const float up = Thumb.y * (1 - way) + 4 * Height * way * (1 - way);
        coin->SetLocalPosition({Thumb.x, up + 0.01f, Thumb.z - way * 0.6f});
        coin->SetLocalRotation(FromEuler({way * 360 * 9, 0, 0}));
    });
}

DESCRIBE(TossManager, m_Actors, m_Coin, m_View, m_FlyOver, _tossUIDelay)
