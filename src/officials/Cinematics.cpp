#include "officials/Cinematics.h"
#include "batting/CBat.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "economy/PlayerCard.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "officials/CCameraSetting.h"
#include "officials/CFadeEffect.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Director.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Hand = CPlayerModel_EPlayerHandness;

namespace {
CGameModuleHandler& Hub() { return *CGameModuleHandler::Instance(); }
std::vector<Ref<CFielder>> AllFielders() {
    std::vector<Ref<CFielder>> here;
    for (const auto& fielder : Hub().FieldingModuleHandler()->ListOfFielder())
        if (fielder) here.push_back(fielder);
    return here;
}
Ref<Animator> AnimatorOf(const Ref<CQBPlayer>& player) {
    const auto animators = player ? player->Object().InChildren<Animator>() : std::vector<Ref<Animator>>();
    return animators.empty() ? Ref<Animator>() : animators.front();
}
int IdOf(const Ref<CQBPlayer>& player) { return player && player->QBPlayer() ? player->QBPlayer()->m_iID : -1; }
bool IsLeftHanded(const Ref<CBatsman>& batsman) {
    const auto player = batsman->QBPlayer();
    return player && player->PlayerModelDetail && player->PlayerModelDetail->BattingHand != Hand::Right;
}
int RandomIndex(size_t count) { return Random::Shared().Between(0, static_cast<int>(count)); }
void ShowBall(bool isShown) {
    const auto balls = Hub().BallModuleHandler();
    if (balls && balls->m_ball) balls->m_ball->Object().SetActive(isShown);
}
// called again in each frame until all actors are ready, because a change of the camera's view removes the black cover
void FadeInFromBlack() {
    if (CFadeEffect::Instance) CFadeEffect::Instance->FadeIn(0.5f);
}
// the number formed by the digits in a name; 0 if there are none
int ParseNumberIn(const std::string& name) {
    int number = 0;
    for (const char letter : name)
        if (std::isdigit(static_cast<unsigned char>(letter))) number = number * 10 + (letter - '0');
    return number;
}
} // namespace

bool MatchCinematic::Bind(const std::string& role, const Ref<CQBPlayer>& player) {
    const auto animator = AnimatorOf(player);
    if (!animator) return false;
    // otherwise the fielder would turn his head away from the other actors
    if (const auto fielder = player.As<CFielder>()) fielder->StopLookSmoothlyAtBall();
    Actors.push_back(&player->Object());
    SetBinding(role, animator);
    return true;
}
bool MatchCinematic::AssignRole(const std::string& role, Ref<CQBPlayer> player) {
    if (!Bind(role, player)) return false;
    ReParentPlayer(role, &player->Object());
    return true;
}
bool MatchCinematic::AssignRoleKeepingParent(const std::string& role, Ref<CQBPlayer> player) {
    if (!Bind(role, player)) return false;
    MoveToAnchor(role, &player->Object());
    return true;
}
void MatchCinematic::LateUpdate() {
    CinematicBase::LateUpdate();
    constexpr float behind = 4; // people up to this many metres behind the actors are hidden
    for (const auto& eye : Object().InChildren<Camera>(Search::Active)) Bystanders.Hide(*eye, Actors, behind);
}
void MatchCinematic::Deactivate() {
    StopRoutines();
    CinematicBase::Deactivate();
    Bystanders.ShowHiddenPeople();
    Actors.clear();
}
Routine MatchCinematic::RunAfterBallReset(std::function<void()> gather) {
    // waits four frames, in which the last ball is cleared away and all fielders return to their positions
    for (int frame = 0; frame < 4; ++frame) {
        co_await EndOfFrame();
        FadeInFromBlack();
    }
    gather();
}
void MatchCinematic::MakeRightHanded(const Ref<CBatsman>& batsman) {
    if (batsman && Hub().BatsmanModuleHandler()->ChangeBatsmanHandness(batsman, Hand::Right))
        SwitchedToRightHanded.push_back(batsman);
}
void MatchCinematic::StopBatsmenRunning() {
    Hub().StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    Hub().NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    CGameSettings::isFrontFootAnimation = false; // otherwise the striker would return to his guard position
}
void MatchCinematic::RestoreLeftHanders() {
    for (const auto& batsman : std::exchange(SwitchedToRightHanded, {}))
        if (batsman) Hub().BatsmanModuleHandler()->ChangeBatsmanHandness(batsman, Hand::Left);
}
void MatchCinematic::AllowHidingFielders(const std::vector<Ref<CFielder>>& exceptions) {
    rejectablePlayers.clear();
    for (const auto& fielder : AllFielders())
        if (std::ranges::find(exceptions, fielder) == exceptions.end()) rejectablePlayers.push_back(&fielder->Object());
}
void MatchCinematic::AllowHidingNonActors() {
    AllowHidingFielders();
    for (const Ref<CQBPlayer>& player :
         std::initializer_list<Ref<CQBPlayer>>{CurrentBowler(), CurrentWicketKeeper(), Hub().GetStriker(), Hub().GetNonStriker()})
        if (player) rejectablePlayers.push_back(&player->Object());
    std::erase_if(rejectablePlayers, [this](const auto& player) { return std::ranges::find(Actors, player) != Actors.end(); });
}
void MatchCinematic::ResetFielderPositions() { Hub().FieldingModuleHandler()->SetFielderPosition(); }
void MatchCinematic::MoveToStadiumPosition(const std::vector<StadiumBasedPositionAndRotation>& places) {
    const auto found = StadiumBasedPositionAndRotation::ForSelectedStadium(places);
    if (!found) return;
    Object().SetPosition(found->m_Position);
    Object().SetRotation(FromEuler(found->m_Rotation));
}

void WicketCelebrationFieldersCinematic_01::Activate() {
    CinematicBase::Activate();
    const auto fielders = AllFielders();
    std::vector<Ref<CFielder>> cast;
    if (fielders.size() >= maxFielderCount) {
        const int first = RandomIndex(fielders.size() - maxFielderCount + 1);
        for (int i = first; i < first + maxFielderCount; ++i)
            if (AssignRole("Fielder" + std::to_string(cast.size() + 1), fielders[static_cast<size_t>(i)]))
                cast.push_back(fielders[static_cast<size_t>(i)]);
    }
    AllowHidingFielders(cast);
}
void WicketCelebrationFieldersCinematic_02::Activate() {
    CinematicBase::Activate();
    auto fielders = AllFielders();
    std::vector<Ref<CFielder>> cast;
    while (cast.size() < 2 && !fielders.empty()) {
        const auto picked = fielders.begin() + RandomIndex(fielders.size());
        if (AssignRole("Fielder" + std::to_string(cast.size() + 1), *picked)) cast.push_back(*picked);
        fielders.erase(picked);
    }
    AllowHidingFielders(cast);
}

void BattingEntryCinematic::Activate() {
    CinematicBase::Activate();
    MoveToStadiumPosition(m_CharacterPositionInStadium);
    const auto striker = Hub().GetStriker(), partner = Hub().GetNonStriker();
    if (AnimatorOf(striker) && AnimatorOf(partner)) {
        AssignRole("Striker_1", striker);
        MakeRightHanded(striker);
        const bool isLeftHanded = IsLeftHanded(partner);
        MakeRightHanded(partner);
        AssignRole(isLeftHanded ? "Striker_2_LT" : "Striker_2", partner);
    }
    AllowHidingFielders();
}
void BattingEntryCinematic::Deactivate() {
    MatchCinematic::Deactivate();
    RestoreLeftHanders();
    ResetFielderPositions();
}

void BatsmanCenturyCinematic::Activate() {
    CinematicBase::Activate();
    StopBatsmenRunning();
    AssignRole("Striker", Hub().GetStriker());
    AllowHidingFielders();
}

void BatsmanCommunicatingCinematic::Activate() {
    CinematicBase::Activate();
    StopBatsmenRunning();
    const auto striker = Hub().GetStriker(), partner = Hub().GetNonStriker();
    if (AnimatorOf(striker) && AnimatorOf(partner)) {
        AssignRole("Striker", striker);
        AssignRole("NonStriker", partner);
    }
    MakeRightHanded(striker);
    MakeRightHanded(partner);
    AllowHidingFielders();
}
void BatsmanCommunicatingCinematic::Deactivate() {
    MatchCinematic::Deactivate();
    RestoreLeftHanders();
    ResetFielderPositions();
}

Routine ExtraPlayersCinematic::CreateBattingTeamPlayers(std::shared_ptr<CMatchDataVO> side, std::string role, int count,
                                                        std::vector<int> without) {
    const auto original = co_await LoadLater<SceneObject>("MainCharacters/bowler_generic");
    players.clear();
    if (!original || !side) co_return;
    const bool isUsers = CGameFSM::S_FSM->IsUserTeam(side);
    int number = 1;
    for (const auto& line : std::vector(side->m_TeamData)) {
        if (number > count) break;
        if (!line || !line->m_ModelPlayer || std::ranges::find(without, line->m_ModelPlayer->m_iID) != without.end()) continue;
        const auto avatar = Instantiate(*original);
        const auto player = avatar->Get<CQBPlayer>();
        if (!player) co_return Destroy(avatar);
        players.push_back(player);
        avatar->Name = line->m_ModelPlayer->m_strPlayerName;
        const auto model = std::make_shared<CQBModelPlayer>();
        model->m_iID = line->m_ModelPlayer->m_iID;
        player->SetQBPlayer(model);
        side->SetFielderData(player, isUsers);
        if (const auto cap = player->m_CapModel.m_ModelSkinMeshRenderer; cap && cap->IsEnabled())
            cap->SetEnabled(RandomIndex(2) == 1);
        if (const auto goggles = player->m_GogglesModel.m_ModelSkinMeshRenderer) goggles->SetEnabled(false);
        if (player->m_NightShadowObject) player->m_NightShadowObject->SetActive(false);
        AssignRole(role + std::to_string(number++), player);
        FadeInFromBlack();
        co_await NextFrame();
    }
}
void ExtraPlayersCinematic::Deactivate() {
    MatchCinematic::Deactivate();
    for (const auto& player : std::exchange(players, {}))
        if (player) Destroy(&player->Object());
}

void BattingTeamWinCelebrationCinematic_01::Activate() {
    CinematicBase::Activate();
    Run(RunAfterBallReset([this] { AssignRoles(); }));
}
void BattingTeamWinCelebrationCinematic_01::AssignRoles() {
    const auto striker = Hub().GetStriker(), partner = Hub().GetNonStriker();
    if (AnimatorOf(striker) && AnimatorOf(partner)) {
        AssignRole("Striker", striker);
        AssignRole("NonStriker", partner);
    }
    Run(CreateBattingTeamPlayers(CGameFSM::S_FSM->MatchScoreManager->BattingSide(), "Player_", playerCount,
                                 {IdOf(striker), IdOf(partner)}));
    HiddenBats.clear();
    for (const auto& batsman : {striker, partner})
        if (batsman)
            for (const auto& bat : batsman->Object().InChildren<CBat>()) HiddenBats.push_back(bat);
    for (const auto& bat : HiddenBats) bat->Object().SetActive(false);
    AllowHidingNonActors();
}
void BattingTeamWinCelebrationCinematic_01::Deactivate() {
    ExtraPlayersCinematic::Deactivate();
    for (const auto& bat : std::exchange(HiddenBats, {}))
        if (bat) bat->Object().SetActive(true);
}

void PrizeDistributionCinematic_02::Activate() {
    CinematicBase::Activate();
    Run(CreateBattingTeamPlayers(CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData, "Player", playerCount, {}));
    AutoToggleFireFX();
    AllowHidingNonActors();
}
void PrizeDistributionCinematic_02::LateUpdate() {
    ExtraPlayersCinematic::LateUpdate();
    if (!Cup.IsHeld() && !players.empty() && players.front()) Cup.Attach(Object().Find("Cup"), players.front()->Object());
    Cup.FollowHands();
}
void PrizeDistributionCinematic_02::AutoToggleFireFX() {
    if (activeRenderCamera < 0) return;
    const int take = ParseNumberIn(director->Tracks[static_cast<size_t>(activeRenderCamera)].Name);
    if (take == 0) return;
    for (auto& track : director->Tracks)
        if (track.Name.find(FIRE_FX_TAG) != std::string::npos) track.IsMuted = ParseNumberIn(track.Name) != take;
}

void BowlingTeamWinCelebrationCinematic_01::Activate() {
    CinematicBase::Activate();
    Run(RunAfterBallReset([this] { AssignRoles(); }));
}
void BowlingTeamWinCelebrationCinematic_01::AssignRoles() {
    std::vector<Ref<CFielder>> cast;
    const auto bowler = Hub().BowlingModuleHandler()->Bowler();
    if (AssignRole("Bowler", bowler)) cast.push_back(bowler);
    int number = 1;
    for (const auto& fielder : AllFielders()) {
        if (cast.size() > fieldersCount) break;
        if (std::ranges::find(cast, fielder) != cast.end() || !AssignRole("Fielder_" + std::to_string(number), fielder)) continue;
        cast.push_back(fielder);
        ++number;
    }
    ShowBall(false);
    AllowHidingNonActors();
}
void BowlingTeamWinCelebrationCinematic_01::Deactivate() {
    MatchCinematic::Deactivate();
    ShowBall(true);
}

void BattingSingleEntryCinematic::Activate() {
    CinematicBase::Activate();
    MoveToStadiumPosition(m_CharacterPositionInStadium);
    const auto striker = Hub().GetStriker(), partner = Hub().GetNonStriker();
    // The new batsman takes over the character model of the batsman who is out, at either end.
    if (striker && (striker->m_IsBatsmanOut || CGameSettings::m_IsStrikerOutOnLastBall))
        batsman = striker;
    else if (partner && (partner->m_IsBatsmanOut || CGameSettings::m_IsNonStrikerOutOnLastBall))
        batsman = partner;
    else if (!batsman)
        batsman = striker;
    AssignRole("Striker", batsman);
    AllowHidingFielders();
}

void CaptainSettingUpFieldingCinematics::Activate() {
    CinematicBase::Activate();
    Run(AssignCaptainRole());
}
Routine CaptainSettingUpFieldingCinematics::AssignCaptainRole() {
    const int team = CGameFSM::S_FSM->MatchScoreManager->BowlingSide()->m_TeamId;
    const auto cards = co_await CGameSettings::GetPlayerCardsFromServer(team);
    int captainId = -1;
    if (cards)
        for (const auto& card : *cards)
            if (card.m_IsCaptain) captainId = card.m_PlayerId;
    auto fielders = AllFielders();
    // the bowler takes the captain's role if the captain is not on the field
    Ref<CFielder> captain = Hub().BowlingModuleHandler()->Bowler();
    const auto keepers = Hub().WicketKeeperModuleHandler();
    if (keepers && keepers->m_WicketKeeperInstance) fielders.push_back(keepers->m_WicketKeeperInstance);
    for (const auto& fielder : fielders)
        if (IdOf(captain) != captainId && IdOf(fielder) == captainId) captain = fielder;
    if (keepers) std::erase(fielders, Ref<CFielder>(keepers->m_WicketKeeperInstance));
    std::erase(fielders, captain);
    std::vector<Ref<CFielder>> cast;
    if (AssignRoleKeepingParent("Captain", captain)) cast.push_back(captain);
    for (int number = 1; number <= 2 && !fielders.empty(); ++number) {
        const auto picked = fielders.begin() + RandomIndex(fielders.size());
        if (AssignRoleKeepingParent("Fielder" + std::to_string(number), *picked)) cast.push_back(*picked);
        fielders.erase(picked);
    }
    AllowHidingFielders(cast);
}
void CaptainSettingUpFieldingCinematics::Deactivate() {
    MatchCinematic::Deactivate();
    ResetFielderPositions();
}

void InningBreakCinematics::Activate() {
    CinematicBase::Activate();
    Run(RunAfterBallReset([this] { AssignRoles(); }));
    rejectablePlayers.clear();
    if (const auto keepers = Hub().WicketKeeperModuleHandler(); keepers && keepers->m_WicketKeeperInstance)
        rejectablePlayers.push_back(&keepers->m_WicketKeeperInstance->Object());
    if (const auto balls = Hub().BallModuleHandler(); balls && balls->m_ball)
        rejectablePlayers.push_back(&balls->m_ball->Object());
}
void InningBreakCinematics::AssignRoles() {
    const auto striker = Hub().GetStriker(), partner = Hub().GetNonStriker();
    MakeRightHanded(striker);
    MakeRightHanded(partner);
    AssignRoleKeepingParent("Striker", striker);
    AssignRoleKeepingParent("NonStriker", partner);
    int number = 1;
    for (const auto& umpire : Hub().UmpireModuleHandler()->ListOfUmpire())
        if (number <= 2) AssignRoleKeepingParent("Umpire_" + std::to_string(number++), umpire);
    auto fielders = AllFielders();
    const Ref<CFielder> bowler = Hub().BowlingModuleHandler()->Bowler();
    if (bowler && std::ranges::find(fielders, bowler) == fielders.end()) fielders.push_back(bowler);
    number = 1;
    for (const auto& fielder : fielders) AssignRoleKeepingParent("Fielder_" + std::to_string(number++), fielder);
}
void InningBreakCinematics::Deactivate() {
    MatchCinematic::Deactivate();
    RestoreLeftHanders();
    ResetFielderPositions();
}

void BowlingTeamEntry::Activate() {
    CinematicBase::Activate();
    auto side = AllFielders();
    for (const Ref<CFielder>& other : std::initializer_list<Ref<CFielder>>{CurrentBowler(), CurrentWicketKeeper()})
        if (other && std::ranges::find(side, other) == side.end()) side.push_back(other);
    int number = 1;
    for (const auto& fielder : side) AssignRole("Fielder" + std::to_string(number++), fielder);
    rejectablePlayers.clear();
    const auto place = StadiumBasedCameraSettings::ForSelectedStadium(m_StadiumBasedCameraSettings);
    if (!place) return;
    Object().SetPosition(place->m_CameraStart.Position);
    Object().SetRotation(FromEuler(place->m_CameraStart.Rotation));
}
void BowlingTeamEntry::Deactivate() {
    MatchCinematic::Deactivate();
    Object().SetPosition(Vec3(0));
    Object().SetRotation(Quat(1, 0, 0, 0));
}

DESCRIBE(WicketCelebrationFieldersCinematic_01)
DESCRIBE(WicketCelebrationFieldersCinematic_02)
DESCRIBE(BattingEntryCinematic, m_CharacterPositionInStadium)
DESCRIBE(BatsmanCenturyCinematic_01)
DESCRIBE(BatsmanCenturyCinematic_02)
DESCRIBE(BatsmanCenturyCinematic_03)
DESCRIBE(BatsmanCommunicatingCinematic, ProbabiltyPercent)
DESCRIBE(BattingTeamWinCelebrationCinematic_01)
DESCRIBE(PrizeDistributionCinematic_02)
DESCRIBE(BowlingTeamWinCelebrationCinematic_01)
DESCRIBE(BattingSingleEntryCinematic, m_CharacterPositionInStadium)
DESCRIBE(CaptainSettingUpFieldingCinematics)
DESCRIBE(InningBreakCinematics)
DESCRIBE(BowlingTeamEntry, m_StadiumBasedCameraSettings)
