#include "GameTest.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/rendering/Rendering.h"
#include "tournaments/CTournamentPopup.h"

TEST_F(GameTest, TheCupOnlyShinesForGoodNews) {
    OpenScene("BaseScene");
    AdvanceFrames(2);
    const auto news = VQ_UIManager::Instance()->GetPage<CTournamentPopup>(VQ_UIPage_EUIPageId::TOURNAMENT_POPUP);
    for (const char* title : {"OUT OF THE CUP", "CONGRATULATIONS!", "OUT OF THE CUP", "CONGRATULATIONS!", "THE FINAL WAS TIED"}) {
        news->SetData(title, "");
        EXPECT_EQ(news->m_FlashImage->IsActive(), std::string_view(title) == "CONGRATULATIONS!") << title;
    }
}
