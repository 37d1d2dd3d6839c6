/*
 * Does the work at once inside `Do`, so nothing is left for `Finish`.
 */
#include "platform/core/OtherCores.h"

void OtherCores::Do(std::function<void()> work) { work(); }
void OtherCores::Finish() {}
