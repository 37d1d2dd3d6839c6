// The smaller levels of a picture, for what is far away.
#pragma once
#include "platform/rendering/Rendering.h"

// Appends all levels down to a single pixel, each half the size of the one before. It may run on any core, and takes a fraction
// of the time that the graphics driver needs for the same.
void AddSmallerLevels(Texture::Bytes& picture, int width, int height);
