/*
 * Registers the fields of the advertising boards and of their sets by name, and has no behaviour
 * of its own.
 */
#include "presentation/CBannerObject.h"

#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

// A field that is added to the struct must be listed here too to become part of its description.
DESCRIBE(CBannerObject, m_ListMeshRender, m_ListSkinMeshRender, m_Material, m_Texture, m_strTextureName)
DESCRIBE(CBanners, m_ListOfBanners)
