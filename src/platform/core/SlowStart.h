#pragma once

void StartSlowly(float seconds); // the game's clock comes up to its speed in that time, whoever sets its scale meanwhile
