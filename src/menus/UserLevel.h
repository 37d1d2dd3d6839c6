#pragma once

class Button;
class Label;
class Picture;
struct Sprite;

class UserLevel : public Behaviour { // a level on the profile, locked or reached
public:
    Ref<Button> m_Button;
    Ref<Picture> m_LevelIcon, LevelUnlockedBg, m_Lock, m_horizontalLine, m_ButtonBg;
    Ref<Label> m_Title;
    std::vector<std::shared_ptr<const Sprite>> m_BgSprites; // locked, reached
};
