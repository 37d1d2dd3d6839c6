// The career: its drills with a hand that plays them, and the way from the first step to the last.
#include "match/WholeMatch.h"
#include "modes/BaseTrainingManager.h"
#include "modes/CCareerModeManager.h"
#include "modes/CareerMap.h"
#include "modes/CareerResult.h"

class Careers : public WholeMatch {
protected:
    Ref<CCareerModeManager> Manager;
    void SetUp() override {
        WholeMatch::SetUp();
        Log::IsOn = true;
        S::m_userPlayedTutorial = true;
        Manager = CCareerModeManager::Instance;
        ASSERT_TRUE(Manager && Manager->m_ChaptersConfig);
    }
    const Node& Choose(int chapter, int step) {
        const Node& node = Manager->m_ChaptersConfig->GetNodeFromChapter({chapter, step});
        Manager->m_SelectedMatch = {chapter, step, node.m_Title, node.m_ObjectiveDescription};
        return node;
    }
    void Begin(int chapter, int step) {
        Choose(chapter, step);
        Manager->a_PlayMatch();
    }
    static bool HasResult() { return static_cast<bool>(Shown(Page::CAREERMODE_RESULT_PAGE)); }
    void BackToTheMap() {
        Shown(Page::CAREERMODE_RESULT_PAGE).As<CCareerModeResultPage>()->OnOkButtonClicked();
        ASSERT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::CAREER_MODE_SELECTION_PAGE)); }, 60));
        Pass(1);
    }
};

// Which steps does the hand reach, and with how many balls? MEASURE=chapter [TRIES=3]
TEST_F(Careers, Measure) {
    const char* wanted = std::getenv("MEASURE");
    if (!wanted) GTEST_SKIP() << "for the authors of the career";
    const int chapter = std::atoi(wanted) - 1, tries = std::getenv("TRIES") ? std::atoi(std::getenv("TRIES")) : 1;
    const int only = std::getenv("STEP") ? std::atoi(std::getenv("STEP")) - 1 : -1;
    for (int step = 0; step < Manager->m_ChaptersConfig->GetNodeCountInChapter(chapter); ++step) {
        const Node& node = Choose(chapter, step);
        if ((only >= 0 && step != only) || node.m_MatchType > NodeType::BowlingTraining) continue;
        for (int i = 0; i < tries; ++i) {
            Begin(chapter, step);
            PlayUntil(HasResult);
            std::cout << chapter + 1 << "." << step + 1 << " " << node.m_Title << ": " << (Manager->IsSuccess ? "won" : "lost") << ", "
                      << Manager->taskDone << " of " << Manager->totalTaskToDo << " in " << Manager->ballCount << " balls" << std::endl;
            BackToTheMap();
        }
    }
}
