// What is new in the game: a row of cards that moves on by itself. It opens from the bar at the top of the menus.
#pragma once
#include "flow/SmallStates.h"
#include "foundation/VQ_UIPage.h"

class HorizontalScrollSnap;
class Label;
class Picture;
struct Sprite;

struct NewsFeedData {
    int news_id = 0;
    std::string news_type, news_header, news_text; // "newfeed_type_2": the second of the page's templates
    std::string new_url;                           // "host/path"; "" for a card without a link
    std::string news_image;
};
struct NewsFeedManager {
    static std::vector<NewsFeedData> News(); // none where the document has a mistake
    static std::shared_ptr<const Sprite> Picture(const NewsFeedData& news);
};

PAGE_STATE(NewsFeed);

class TemplateContentDisplay : public Behaviour { // a card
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
    float Seconds = 5; // that a card is shown
    void Restart(int cards);

protected:
    void Update() override;

private:
    int Cards = 0, Current = 0;
    float Left = 0, Place = 0; // where the row was left: who has moved it since reads on in peace
};

class CNewsFeedPanel : public VQ_UIPage {
public:
    std::vector<Ref<SceneObject>> NewsFeedTemplates;
    Ref<SceneObject> ParentPanel;
    Ref<NewsfeedAutoScroll> m_AutoScroll;
    void Init() override;
};
