#include "presentation/CCustomizeBodyPart.h"

#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

DESCRIBE(CCustomizePart, m_PlayerTier, m_Mesh, m_Texture, m_NormalMapTexture, m_MatcapTexture, m_ShaderName, m_Material)
DESCRIBE(CCustomizeBodyPart, m_lstOfTier)
DESCRIBE(CCustomizeBat)
DESCRIBE(CCustomizeBeard)
DESCRIBE(CCustomizeBody)
DESCRIBE(CCustomizeCap)
DESCRIBE(CCustomizeGloves)
DESCRIBE(CCustomizeGoggles)
DESCRIBE(CCustomizeHair)
DESCRIBE(CCustomizeHead)
DESCRIBE(CCustomizeHelmet)
DESCRIBE(CCustomizeLogo)
DESCRIBE(CCustomizePad)
DESCRIBE(CCustomizeProgression)
DESCRIBE(CCustomizeShoes)
