// The news about the game: a row of cards that scrolls by itself. It is opened from the bar at the top of the menus.
#pragma once
#include "flow/PageStates.h"
#include "foundation/VQ_UIPage.h"

class HorizontalScrollSnap;
class Label;
class Picture;
struct Sprite;

struct NewsFeedData {
    int news_id = 0;
    // news_type selects the card's template: "newfeed_type_2" is the second one in NewsFeedTemplates.
    std::string news_type, news_header, news_text;
    std::string new_url; // an address without "https://www."; "" for a card without a link
    std::string news_image;
};
struct NewsFeedManager {
    static std::vector<NewsFeedData> LoadNews(); // empty if the document has a mistake
    static std::shared_ptr<const Sprite> LoadPicture(const NewsFeedData& news);
};

PAGE_STATE(NewsFeed);

class TemplateContentDisplay : public Behaviour { // a card with one piece of news
public:
    Ref<Picture> ImageName;
    Ref<Label> Header, NewsText;
    Ref<SceneObject> urlLink;
    std::string url;
    void SetNewsInfo(const NewsFeedData& news);
    void OnClickurlLink();

protected:
    void LateUpdate() override;
};

class NewsfeedAutoScroll : public Behaviour {
public:
    Ref<HorizontalScrollSnap> List;
    float Seconds = 5; // seconds for which each card is shown
    void Restart(int cards);

protected:
    void Update() override;

private:
    int NewsCardCount = 0;
    // `LastAutoScrollPosition` is set after each automatic scroll. If the user has scrolled since, the row waits once more before
    // it scrolls by itself.
    float SecondsUntilScroll = 0, LastAutoScrollPosition = 0;
};

class CNewsFeedPanel : public VQ_UIPage {
public:
    std::vector<Ref<SceneObject>> NewsFeedTemplates;
    Ref<SceneObject> ParentPanel;
    Ref<NewsfeedAutoScroll> m_AutoScroll;
    void Init() override;
};
