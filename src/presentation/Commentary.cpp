/*
 * Looks up the commentary manager through the current sound manager on each call, so no reference
 * is kept here between calls, and forwards the request to it.
 */
#include "presentation/Commentary.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManager.h"

Ref<CommentaryManager> Commentary::Manager() {
    const auto sounds = CGameSoundManager::Instance;
    return sounds ? sounds->m_CommentaryManager() : Ref<CommentaryManager>();
}
void Commentary::Say(CGameSoundManager_CommentaryType line) {
    if (const auto speaker = Manager()) speaker->PlayCommentary(line);
}
void Commentary::Stop(bool atOnce) {
    if (const auto speaker = Manager()) speaker->StopLastPlayedCommentary(atOnce);
}
