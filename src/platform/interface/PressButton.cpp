#include "platform/interface/PressButton.h"
#include "platform/core/Describe.h"

DESCRIBE(PressButton, Clicked, IsSelected)
