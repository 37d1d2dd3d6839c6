#include "presentation/CommentaryManager.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CommentaryManager_Commentator, Default, Ezro_Quarnel, Varek_Moltz)
DESCRIBE_ENUM(CommentaryManager_LanguageType, English, Hindi, EZRO_English, Varek_Moltz_English, Varek_Moltz_Hindi)

void CommentaryManager::CommentarySelectionBiEvent(const std::string&) { NOT_BUILT(); }
