#include "liveops/CSurveyPopUpDataManager.h"
#include "platform/core/Log.h"

void CSurveyPopUpDataManager::CheckForSurveyStatus() { NOT_BUILT(); }
