/*
 * Describes the listed fields, so that the constructor can hash their names.
 */
#include "presentation/CHashId.h"

#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"

DESCRIBE(CHashId, ANIMATION_HASHES)

CHashId::CHashId() { SetFieldsToNameHashes(TypeOf<CHashId>(), this); }
