// Smaller copies of a texture for distant objects, calculated on the processor.
#pragma once
#include "platform/rendering/Rendering.h"

// Appends all mipmap levels, down to a single pixel. Thread-safe, and several times faster than the graphics driver.
void AddMipmaps(Texture::Bytes& picture, int width, int height);
