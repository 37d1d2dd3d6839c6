#pragma once

enum class DayMode { Morning, Afternoon, Evening, Night };
enum class PitchType { None, Hard, Dusty, Green };
enum class OutfieldType { None, Dry, Wet }; // only changes how the ground looks, not how the ball rolls
