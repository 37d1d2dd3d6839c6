// Everything wearable as the game asks for it: catalogue objects by key, made when they are first needed.
#pragma once

class Renderer;
struct Mesh;

// For when people are dressed for a match: lets go the clothes that nobody wears or has worn since the last one began. A phone
// has no room for those of every side that was ever met.
void ClearWardrobe();

// A skinned mesh finds its joints below the nearest animator; a rigid one hangs at its object.
void BindToSkeleton(Renderer& renderer, const Mesh& mesh);
