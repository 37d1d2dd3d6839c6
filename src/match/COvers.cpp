#include "match/COvers.h"

#include "platform/core/Describe.h"

DESCRIBE(COvers, m_NumberOfOver, m_PowerPlayOver)
