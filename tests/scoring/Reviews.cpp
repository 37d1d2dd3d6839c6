#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CQBPlayerManagement.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CHawkEye.h"
#include "match/CHawkEyeState.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CDRSState.h"
#include "scoring/DRSPages.h"
#include "scoring/Scores.h"

using Id = VQ_UIPage_EUIPageId;

class Reviews : public Scores {
protected:
    void SetUp() override { SetUpTestInBaseScene(true); }
    // A ball that flies along the whole pitch and bounces at z = 5. `pitchedAt` is its x where it bounces, `wicketAt` and
    // `height` are its x and its height at the wicket.
    static CBallDataVO CreateBallWithPath(float pitchedAt, float wicketAt, float height) {
        CBallDataVO ball;
        ball.m_BatsmanId = 101;
        ball.m_lstOfPoints = std::make_shared<std::vector<CBallPositionInVector3NTime>>();
        for (int i = 0; i <= 33; ++i) { // a fast ball: none of its points lies just behind the wicket
            const float z = -9 + static_cast<float>(i) * 0.61f, after = std::max(0.0f, z - 5) / 5;
            ball.m_lstOfPoints->push_back({z, pitchedAt + (wicketAt - pitchedAt) * after,
                                           z < 5 ? 0.036f + (5 - z) / 7 : 0.036f + height * after, z, 0.02f});
        }
        return ball;
    }
    static Ref<SceneObject> StartBallTrace(const CBallDataVO& ball) {
        const auto object = SceneObject::Create("ball");
        const auto trace = object->Add<CHawkEye>();
        trace->Init(object, ball);
        CHawkEyeState::StartHawkeye(trace);
        return object;
    }
};

TEST_F(Reviews, BallIsTracedToTheWicketAndDecidesTheReview) {
    struct Case {
        float XAtBounce, XAtWicket, Height;
        bool IsGivenOutOnField;
        const char *Pitch, *Wicket, *Decision, *Review;
    };
    S::IsPlayerBatting = true;
    const auto pages = VQ_UIManager::Instance();
    const auto page = pages->GetPage<CDRSInfoPage>(Id::DRS_InfoPage);
    for (const auto& [pitched, atWicket, height, isOutOnField, pitch, wicket, decision, review] :
         {Case{0, 0, 0.4f, true, "IN-LINE", "HITTING", "OUT", "REVIEW LOST"},
          Case{0, 0.5f, 0.4f, true, "IN-LINE", "MISSING", "NOT OUT", "REVIEW RETAINED"},
          Case{0, 0, 1.3f, true, "IN-LINE", "MISSING", "NOT OUT", "REVIEW RETAINED"},
          Case{-0.6f, 0, 0.4f, false, "OUTSIDE OFF", "HITTING", "OUT", "REVIEW RETAINED"},
          Case{0.6f, 0, 0.4f, true, "OUTSIDE LEG", "HITTING", "NOT OUT", "REVIEW RETAINED"},
          Case{0.6f, 0, 0.4f, false, "OUTSIDE LEG", "HITTING", "NOT OUT", "REVIEW LOST"}}) {
        S::IsRealLBWDecision_Out = isOutOnField;
        pages->ShowPage(Id::DRS_InfoPage);
        const auto traced = StartBallTrace(CreateBallWithPath(pitched, atWicket, height));
        ASSERT_TRUE(WaitUntil([&] { return page->mDetectionStage == CDRSInfoPage::DetectionStage::Wait; }, 10))
            << pitch << wicket;
        EXPECT_EQ(page->m_PitchingText->Text + page->m_WicketText->Text, std::string(pitch) + wicket);
        EXPECT_EQ(page->m_ReviewdecisionText->Text, decision);
        EXPECT_EQ(CHawkEye::IsOut(CreateBallWithPath(pitched, atWicket, height)), page->m_ReviewdecisionText->Text == "OUT");
        EXPECT_EQ(page->m_ReviewRetainedStatusText->Text, review);
        pages->HidePage(Id::DRS_InfoPage);
        DestroyNow(traced);
    }
    const auto leftHander = std::make_shared<CQBModelPlayer>(); // his leg side is the other one
    leftHander->m_iID = 101;
    leftHander->PlayerModelDetail = std::make_shared<CPlayerModel>();
    leftHander->PlayerModelDetail->BattingHand = CPlayerModel::EPlayerHandness::Left;
    Machine->PlayerData = std::make_shared<CQBPlayerManagement>();
    Machine->PlayerData->SetListOfPlayers({leftHander});
    EXPECT_TRUE(CHawkEye::IsOut(CreateBallWithPath(0.6f, 0, 0.4f)));
    EXPECT_FALSE(CHawkEye::IsOut(CreateBallWithPath(-0.6f, 0, 0.4f)));
}

TEST_F(Reviews, TracesTellWicketsAndRuns) {
    using enum CGameSettings_EWicketType;
    const auto object = SceneObject::Create("ball");
    const auto trace = object->Add<CHawkEye>();
    for (const auto& [wicket, runs, told] :
         {std::tuple(NOT_OUT, 4, "4"), {RUNOUT, 1, "W"}, {BOWLED, 0, "W"}, {UMPIRE_NOT_OUT, 2, "2"}}) {
        CBallDataVO ball = CreateBallWithPath(0, 0, 0.4f);
        ball.m_Wicket = wicket;
        ball.m_RunsScored = static_cast<int16_t>(runs);
        trace->Init(object, ball);
        EXPECT_EQ(trace->RunScored, told) << NameOf(wicket);
    }
}

TEST_F(Reviews, TimeRunsOutForWhoeverDoesNotAnswer) {
    const auto pages = VQ_UIManager::Instance();
    const auto page = pages->GetPage<CDRSPopup>(Id::DRS_POPUP);
    S::IsPlayerBatting = true;
    S::AfterBall = {S::AfterBallStep::Offered, S::UmpireDecision::LegBefore, true};
    page->RunTimer();
    pages->ShowPage(Id::DRS_POPUP);
    page->DRSTimer = 2;
    AdvanceTime(1.5f);
    EXPECT_FALSE(page->IsInputReceived);
    EXPECT_TRUE(WaitUntil([&] { return page->IsInputReceived; }, 1));
    EXPECT_FALSE(S::TakeDRS() || page->Active);
    S::IsPlayerBatting = false; // the AI answers when 10 seconds are left
    page->RunTimer();
    pages->ShowPage(Id::DRS_POPUP);
    page->DRSTimer = 11;
    EXPECT_FALSE(page->popupPanel->IsActive());
    EXPECT_TRUE(page->m_ThinkingPanel->IsActive());
    EXPECT_TRUE(WaitUntil([&] { return page->IsInputReceived; }, 1.5f));
}
