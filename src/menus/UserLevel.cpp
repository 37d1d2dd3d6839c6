#include "menus/UserLevel.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

DESCRIBE(UserLevel, m_Button, m_LevelIcon, LevelUnlockedBg, m_Lock, m_horizontalLine, m_ButtonBg, m_Title, m_BgSprites)
