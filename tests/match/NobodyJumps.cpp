// People walk and run: while a ball is played, nobody stands somewhere else from one picture to the next, or holds his hand
// somewhere else.
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "platform/application/Application.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/rendering/Rendering.h"

class NobodyJumps : public WholeMatch {
protected:
    struct Figure {
        Vec3 Place, Hand; // the hand as seen from his hips
    };
    std::map<const CQBPlayer*, Figure> Stood;
    std::set<bool> LeftHanded; // the strikers
    Vec3 Eye{0};
    int SinceCut = 0; // frames

    void Look() {
        using enum CInGameState_StateEvents;
        if (IsIn(PauseState)) { // they still stand there afterwards, but for a bowler who lets go of his ball once more
            if (CBallFSM::Instance()->IsIn(CBallState_StateEvents::BowlingProjectile))
                Stood.erase(CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler().Get());
            return;
        }
        const auto cameras = FindAll<Camera>(Search::Active); // a cinematic has its own
        const Vec3 eye = std::ranges::max(cameras, {}, [](const auto& camera) { return camera->Order; })->Object().Position();
        SinceCut = glm::distance(std::exchange(Eye, eye), eye) > 2 ? 0 : SinceCut + 1;
        std::map<const CQBPlayer*, Figure> now;
        if (!S::ReplayMode && SinceCut > 1 && (IsIn(BattingControlState) || IsIn(BowlingControlState)))
            for (const auto& man : FindAll<CQBPlayer>(Search::Active)) {
                const auto hips = man->Object().Find("Root/Hips");
                const Vec3 place = hips->Position(), hand = man->Object().Find("LeftHand")->Position();
                now[man.Get()] = {place, glm::conjugate(hips->Rotation()) * (hand - place)};
            }
        for (const auto& [man, figure] : now)
            if (const auto before = Stood.find(man); before != Stood.end()) {
                EXPECT_LT(glm::distance(figure.Place, before->second.Place), 1) << man->Object().Name << " at " << Time::Now();
                EXPECT_LT(glm::distance(figure.Hand, before->second.Hand), 0.6f) << man->Object().Name << " at " << Time::Now();
            }
        Stood = std::move(now);
        if (!Stood.empty()) LeftHanded.insert(CGameModuleHandler::Instance()->GetStriker()->IsLeftHanded());
    }
};

TEST_F(NobodyJumps, WhileABallIsPlayed) {
    Prepare();
    S::MaxBallToLoopAGame = 12;
    Game->TossPlayerSelectedBattingCallback();
    const Vec2 grass = Device::ScreenSize() * Vec2(0.5f, 0.6f);
    int frame = 0;
    PlayUntil([&] {
        Look();
        const int since = ++frame % 331; // he pauses at any moment, and then his thumb comes down to rest
        if (since == 0) BareMatch::Press(Page::PAUSE_BUTTON_PAGE, "Pause");
        if (since == 30) BareMatch::Press(Page::PAUSE_PAGE, "Panel/Resume");
        if (since == 230) Feed({TouchEvent::Phase::Pressed, 0, grass});
        if (since == 234) Feed({TouchEvent::Phase::Released, 0, grass});
        return static_cast<bool>(Shown(Page::RESULT_PAGE));
    });
    EXPECT_EQ(LeftHanded.size(), 2u) << "bowlers and partners change sides between the two";
}
