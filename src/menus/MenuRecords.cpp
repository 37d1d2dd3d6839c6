/*
 * Lists the fields of several plain menu records through DESCRIBE and holds no logic; a field that
 * is renamed or removed in its record has to be changed in this list as well.
 */
#include "foundation/MenuRecords.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

DESCRIBE(SplashObject, m_lstOfObject, m_WaitTime)
DESCRIBE(SliderScrollData, sliderButton, scrollbarValue, min, max, slider, id)
DESCRIBE(ImageSelectionElements, m_Image, m_SelectedSprite, m_UnselectedSprite, m_AppliedSprite, m_ChangeColor, m_SelectedColor,
         m_UnSelectedColor)
DESCRIBE(ColorSet, m_MaxValue, m_Color)
DESCRIBE(LevelUpInfo, m_Level, m_RequiredCardToLevelUp, m_RequredTokenToLevelup, m_RequiredCoinsToLevelUp)
DESCRIBE(RankUpInfo, m_Rank, m_PointsOnLevelUp, m_MaxAttributePoints, m_MaxEneryBars, m_LevelUpInfo)
DESCRIBE(CardsCountForRank, m_Rank, m_CardsCount)
