/*
 * Builds the row of news cards and moves it along on a timer. When the page opens, Init reads the
 * news, makes a card from each template that fits an item's type and tells the auto-scroll how
 * many cards there are. From then on the auto-scroll compares the row's position with the one it
 * remembers, to see whether the user has moved it.
 */
#include "liveops/NewsFeed.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/HorizontalScrollSnap.h"
#include "match_screens/MatchPages.h"
#include "menus/CSendEmail.h"
#include "menus/SquadPages.h"
#include "platform/assets/Assets.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"
#include "services/LiveDocument.h"

using MatchPages::Show, MatchPages::WriteText;

std::vector<NewsFeedData> NewsFeedManager::LoadNews() {
    return LiveDocument::Read<std::vector<NewsFeedData>>("NewsFeedData").value_or(std::vector<NewsFeedData>());
}
std::shared_ptr<const Sprite> NewsFeedManager::LoadPicture(const NewsFeedData& news) {
    // Spaces around the name are cut off: " cup " gives first = 1 and a length of 3 + 1 - 1 = 3,
    // so "cup". A name of spaces only counts as no picture.
    const auto first = news.news_image.find_first_not_of(' ');
    if (first == news.news_image.npos) return nullptr;
    return Load<Sprite>("Pictures/" + news.news_image.substr(first, news.news_image.find_last_not_of(' ') + 1 - first));
}

void TemplateContentDisplay::SetNewsInfo(const NewsFeedData& news) {
    if (ImageName) ImageName->Shown = NewsFeedManager::LoadPicture(news);
    WriteText(Header, news.news_header);
    WriteText(NewsText, news.news_text);
    url = news.new_url;
    Show(urlLink, !url.empty());
}
// The width of the card depends on the screen, so the picture is cropped to keep its proportions.
void TemplateContentDisplay::LateUpdate() {
    if (!ImageName || !ImageName->Shown) return;
    const Rect& whole = ImageName->Shown->TextureRegion;
    // A card of 200 x 100 with a picture of 100 x 100 gives needed = (2, 1) and seen = (1, 0.5),
    // so Part shows the full width and the middle half of the height, starting at 0.25.
    const Vec2 room = ImageName->Object().Get<Rectangle>()->Extent(), needed = room / Vec2(whole.Width, whole.Height),
               seen = needed / std::max(needed.x, needed.y);
    ImageName->Part = {(1 - seen.x) / 2, (1 - seen.y) / 2, seen.x, seen.y};
}
void TemplateContentDisplay::OnClickurlLink() {
    MenuSounds::PlayClick();
    Links::OpenIfOnOwnDomain("https://www." + url + "/");
}

void NewsfeedAutoScroll::Restart(int cards) {
    NewsCardCount = cards;
    SecondsUntilScroll = Seconds;
    if (!List) return;
    List->SetSelected(0);
    // Both values must agree, or the first scroll would be put off as if the user had moved the
    // row.
    List->Content->Place.x = LastAutoScrollPosition = 0;
}
void NewsfeedAutoScroll::Update() {
    SecondsUntilScroll -= Time::RealDelta();
    if (SecondsUntilScroll > 0 || !List || List->moveStep <= 0) return;
    SecondsUntilScroll = Seconds;
    const float now = List->Content->Place.x;
    if (std::abs(now - LastAutoScrollPosition) <= 1) {
        // With a step of 300, a position of -600 and 3 visible cards this is 2 + 3 = 5, the first
        // card beyond the right edge. With 6 cards it is selected; with 5 the row goes back to the
        // start.
        const int nextHidden = static_cast<int>(std::lround(-now / List->moveStep)) + List->visibleElementsInViewport;
        List->SetSelected(nextHidden < NewsCardCount ? nextHidden : 0);
    }
    // During an automatic scroll the target is remembered, since the current position would differ
    // from the final one and look like a move by the user.
    LastAutoScrollPosition = List->state == HorizontalScrollSnap::ScrollState::AutoScroll ? List->targetXPosition : now;
}

void CNewsFeedPanel::Init() {
    VQ_UIPage::Init();
    SquadPages::DestroyChildren(ParentPanel);
    int cards = 0;
    for (const auto& news : NewsFeedManager::LoadNews())
        for (size_t k = 0; k < NewsFeedTemplates.size(); ++k) {
            if (news.news_type != "newfeed_type_" + std::to_string(k + 1)) continue;
            const auto card = MatchPages::AddRow(NewsFeedTemplates[k], ParentPanel);
            card->Name = "News " + std::to_string(news.news_id);
            card->Get<TemplateContentDisplay>()->SetNewsInfo(news);
            // Counts cards, not news: an item whose type has no template gets no card.
            ++cards;
        }
    if (m_AutoScroll) m_AutoScroll->Restart(cards);
}

DESCRIBE(NewsFeedData, news_id, news_type, news_header, news_text, new_url, news_image)
DESCRIBE_PAGE_STATE(NewsFeed, NEWS_FEED, NEWS_FEED)
DESCRIBE(TemplateContentDisplay, ImageName, Header, NewsText, urlLink)
DESCRIBE(NewsfeedAutoScroll, List, Seconds)
DESCRIBE(CNewsFeedPanel, NewsFeedTemplates, ParentPanel, m_AutoScroll)
DESCRIBE_ACTIONS(TemplateContentDisplay, OnClickurlLink)
