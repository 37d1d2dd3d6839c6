#include "bowling/CBall.h"

void CBall::ResetToPreviousPosition() { Object().SetPosition(m_vecPreviousPosition); }
