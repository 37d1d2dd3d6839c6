#pragma once
#include "presentation/CQBPlayer.h"

class CFielder : public CQBPlayer {};
