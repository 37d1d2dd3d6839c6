#pragma once

class Button;
class Label;
class Picture;
struct Sprite;

class UserLevel : public Behaviour { // a level in the user's profile, locked or reached
public:
    Ref<Button> m_Button;
    Ref<Picture> m_LevelIcon, LevelUnlockedBg, m_Lock, m_horizontalLine, m_ButtonBg;
    Ref<Label> m_Title;
    std::vector<std::shared_ptr<const Sprite>> m_BgSprites; // background images for a locked and for a reached level
};
