#include "officials/TossManager.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/GameEvents.h"
#include "match/GameplayManager.h"
#include "match_screens/CNewTossPage.h"
#include "match_screens/MatchPages.h"
#include "officials/StadiumLayoutCutScene.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/MeshBuilder.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/figure/AnimationSheet.h"

namespace {
constexpr float TossCommentaryDelay = 0.5f;
// in seconds: the umpire's thumb moves, the coin flies, and everybody looks at the coin on the ground
constexpr float CoinFlickSeconds = 0.4f, CoinFlightSeconds = 1.7f, LookAtCoinSeconds = 0.8f;
constexpr float CoinFlightHeight = 1.8f, CoinTurnsPerSecond = 4; // the coin's greatest height in metres, and its turns per second
constexpr Vec3 CoinLandingPosition{0.1f, 0.012f, -0.45f};
constexpr float NormalFieldOfView = 48, CloseFieldOfView = 34, WideFieldOfView = 50;
enum TossActor : size_t { UserCaptain, Umpire, OpponentCaptain, Commentator };
} // namespace

void TossManager::Awake() {
    if (m_Actors && !m_Actors->Figures.empty()) {
        const std::string& kind = CurrentMode().KitSuffix; // the captains wear the same clothes as in the match
        const int own = CGameSettings::UserTeamID(), other = CGameSettings::OppoTeamID();
        m_Actors->Figures[UserCaptain].Side = MatchPages::KitNameOf(own) + kind;
        m_Actors->Figures[OpponentCaptain].Side = MatchPages::KitNameOf(other, own) + kind;
        Run(SetCaptainHeadAndNumber(UserCaptain, CGameSettings::UserTeamID()));
        Run(SetCaptainHeadAndNumber(OpponentCaptain, CGameSettings::OppoTeamID()));
    }
    GameEvents::onUserTossEvent.Add(this, [this] { OnTossEnter(); });
    GameEvents::onUserBattingEvent.Add(this, [this] { PlayTossDecisionGestures(true); });
    GameEvents::onUserNotBattingEvent.Add(this, [this] { PlayTossDecisionGestures(false); });
}
void TossManager::Start() {
    const auto game = CGameFSM::S_FSM;
    if (const auto camera = game->m_mainCamera; camera && m_View) {
        camera->SetEnabled(true);
        camera->Object().SetPosition(m_View->Position());
        camera->Object().SetRotation(m_View->Rotation());
        camera->FieldOfView = NormalFieldOfView; // the previous match may have changed the field of view
    }
    for (const auto& actor : Object().Children())
        if (const auto shadow = actor->Find("BlobShadow")) shadow->SetActive(true);
    if (m_Coin && m_Coin->Get<Renderer>()) {
        MeshBuilder builder;
        const Colour gold = ColourFromHtml("#e9bf4a"), edge = ColourFromHtml("#b98a26");
        // the coin is larger than a real one, so that it can be seen
        builder.Cylinder({0, -0.003f, 0}, {0, 0.003f, 0}, 0.035f, edge, 24);
        builder.Cylinder({0, -0.004f, 0}, {0, 0.004f, 0}, 0.029f, gold, 24);
        m_Coin->Get<Renderer>()->Shape = builder.Finish();
    }
    if (m_FlyOver && m_FlyOver->NeedToShowCutscene())
        Invoke(&TossManager::BeginFlyOver, 0.1f); // a short delay, because the screen is still dark
    else
        BeginToss();
    GameplayManager::Instance()->EnableBowlingMarker(false);
}
void TossManager::BeginFlyOver() {
    GameEvents::OnUserSkipsStadiumCutsceneEvent.Add(this, [this] { BeginToss(); });
    m_FlyOver->Object().SetActive(true);
    float seconds = 0;
    m_FlyOver->ShowCutscene(seconds);
    if (const auto page = TossPage()) page->ToggleStadiumCutsceneSkipButton(true);
    Invoke(&TossManager::BeginToss, seconds);
}
void TossManager::BeginToss() {
    CancelInvokes();
    if (m_FlyOver) m_FlyOver->Object().SetActive(false);
    Invoke(&TossManager::PlayTossCommentary, TossCommentaryDelay);
    Invoke(&TossManager::ShowTossUI, _tossUIDelay);
}
Ref<CNewTossPage> TossManager::TossPage() const {
    return VQ_UIManager::Instance()->GetPage<CNewTossPage>(VQ_UIPage_EUIPageId::TossResult_PAGE);
}
void TossManager::ShowTossUI() {
    const auto page = TossPage();
    if (!page || !page->Active) return; // the user has just left; the toss would still begin the match, over the menu
    if (CGameFSM::S_FSM->CurrentGameMode == CGameFSM::EGameMode::CustomSuperOver)
        page->OnClickHeadTail(); // nobody calls heads or tails in this mode
    else
        page->OnTossDelay();
}
void TossManager::PlayTossCommentary() {
    Commentary::Say(CGameSoundManager_CommentaryType::toss);
    if (const auto page = TossPage()) page->ToggleStadiumCutsceneSkipButton(false);
}
Routine TossManager::SetCaptainHeadAndNumber(size_t who, int teamId) {
    const auto data = DataManager::Instance();
    if (!data) co_return;
    int id = co_await data->GetCaptainIdFromPlayerCards(teamId);
    if (id < 0) id = data->GetCaptainId(teamId).value_or(-1); // the team has no player cards
    const auto player = data->GetPlayerDataById(id);
    if (!player || !m_Actors || who >= m_Actors->Figures.size()) co_return;
    m_Actors->Figures[who].Head = NameOf(player->ModelData->PlayerHeadType);
    m_Actors->Figures[who].Number = player->ModelData->JerseyNumber;
    m_Actors->UpdateOutfit(who);
}
// The captain who bats first claps, and the other captain sends the fielders to their positions.
void TossManager::PlayTossDecisionGestures(bool isUserBatting) {
    if (!m_Actors) return;
    m_Actors->PlayOnce(UserCaptain, isUserBatting ? "clap_short" : "point_field");
    m_Actors->PlayOnce(OpponentCaptain, isUserBatting ? "point_field" : "clap_short");
    m_Actors->PlayOnce(Umpire, "talk");
}
void TossManager::OnTossEnter() {
    if (m_Actors) m_Actors->PlayOnce(Umpire, "toss_coin");
    Run(ThrowCoin());
}
// The coin flies from the umpire's thumb to the grass in front of him. The captains, the commentator and the camera follow it.
Routine TossManager::ThrowCoin() {
    const auto hand = m_Actors && m_Actors->FindFigureModel(Umpire) ? m_Actors->FindFigureModel(Umpire)->Find("RightIndex")
                                                                    : Ref<SceneObject>();
    if (!m_Coin || !hand) co_return;
    m_Coin->SetActive(true);
    Vec3 from;
    for (float passed = 0; passed < CoinFlickSeconds; passed += Time::Delta()) {
        from = hand->Position() + Vec3(0, 0.035f, 0);
        m_Coin->SetPosition(from);
        LookAtCoin(from, 0);
        co_await NextFrame();
    }
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX::Type::sfx_cricket_inGame_coin_toss);
    for (float passed = 0; passed < CoinFlightSeconds; passed += Time::Delta()) {
        const float way = passed / CoinFlightSeconds;
        const Vec3 coin =
            Lerp(from, Object().Position() + CoinLandingPosition, way) + Vec3(0, 4 * CoinFlightHeight * way * (1 - way), 0);
        m_Coin->SetPosition(coin);
        m_Coin->SetRotation(FromEuler({passed * 360 * CoinTurnsPerSecond, 0, 0}));
        LookAtCoin(coin, way);
        co_await NextFrame();
    }
    m_Coin->SetPosition(Object().Position() + CoinLandingPosition);
    m_Coin->SetRotation(Quat(1, 0, 0, 0));
    LookAtCoin(m_Coin->Position(), 1);
    co_await Seconds(LookAtCoinSeconds);
    for (const size_t who : {UserCaptain, OpponentCaptain, Commentator}) m_Actors->LookAt(who, {});
}
void TossManager::LookAtCoin(Vec3 coin, float progress) {
    for (const size_t who : {UserCaptain, OpponentCaptain, Commentator}) m_Actors->LookAt(who, coin);
    const auto camera = CGameFSM::S_FSM->m_mainCamera;
    if (!camera || !m_View) return;
    // The camera starts low in front of the umpire's hand, then widens its view, so that both the coin and the faces stay in the
    // picture.
    const Vec3 eye = Object().Position() + Vec3(0.1f, 1.25f, -2.2f), faces = Object().Position() + Vec3(0, 1.5f, 0.4f);
    // `back` moves the camera to the view that shows everybody
    const float wide = SmoothStep(0, 1, progress / 0.2f), back = SmoothStep(0, 1, (progress - 0.55f) / 0.45f);
    // The camera does not look lower than this, because the umpire's hand starts low and the picture would cut off his head.
    const Vec3 seen(coin.x, std::max(coin.y, 1.42f), coin.z);
    const Quat turn = LookRotation(Lerp(seen, (seen + faces) * 0.5f, wide) - eye);
    camera->Object().SetPosition(Lerp(eye, m_View->Position(), back));
    camera->Object().SetRotation(Slerp(turn, m_View->Rotation(), back));
    camera->FieldOfView = Lerp(Lerp(CloseFieldOfView, WideFieldOfView, wide), NormalFieldOfView, back);
}
void TossManager::TurnCameraToTossWinner(bool isUser, float coveredShareOfScreen) {
    const auto winner = m_Actors ? m_Actors->FindFigureModel(isUser ? UserCaptain : OpponentCaptain) : Ref<SceneObject>();
    if (winner) Run(TurnCameraTo(winner->Position(), coveredShareOfScreen));
}
Routine TossManager::TurnCameraTo(Vec3 whom, float covered) {
    constexpr float seconds = 0.6f;
    const auto camera = CGameFSM::S_FSM->m_mainCamera;
    if (!camera) co_return;
    const Quat from = camera->Object().Rotation();
    const Vec3 way = whom - camera->Object().Position();
    const float half = 1 / camera->Projection()[0][0]; // half the picture's width at a distance of one metre
    const float turn = glm::degrees(std::atan2(way.x, way.z) + std::atan(covered * half));
    for (float passed = 0; passed < seconds;) {
        passed += Time::Delta();
        camera->Object().SetRotation(Slerp(from, FromEuler({ToEuler(from).x, turn, 0}), SmoothStep(0, 1, passed / seconds)));
        co_await NextFrame();
    }
}

DESCRIBE(TossManager, m_Actors, m_Coin, m_View, m_FlyOver, _tossUIDelay)
