#include "menus/CLevelingModule.h"

int CLevelingModule::GameXP() const {
    NOT_BUILT();
    return 0;
}
void CLevelingModule::AddXP(int) { NOT_BUILT(); }
