#pragma once
#include "fielding/CFielder.h"

class CWicketKeeper : public CFielder {};
