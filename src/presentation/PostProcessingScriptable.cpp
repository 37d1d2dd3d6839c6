#include "presentation/PostProcessingScriptable.h"

#include "platform/core/Describe.h"

DESCRIBE(PostProcessSettings, m_Path)
DESCRIBE(PostProcessingScriptable, m_PPSettings, m_PPSettingsPath)

void PostProcessingScriptable::Refresh() { NOT_BUILT(); }
void PostProcessingScriptable::SetShaderParams() { NOT_BUILT(); }
