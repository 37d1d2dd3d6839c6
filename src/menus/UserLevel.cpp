#include "menus/UserLevel.h"
#include "platform/core/Describe.h"

DESCRIBE(UserLevel, m_Button, m_LevelIcon, LevelUnlockedBg, m_Lock, m_horizontalLine, m_ButtonBg, m_Title, m_BgSprites)
