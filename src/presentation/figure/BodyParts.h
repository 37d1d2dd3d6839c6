// Everything wearable as the game asks for it: catalogue objects by key, made when they are first needed.
#pragma once

class Renderer;
struct Mesh;

// A skinned mesh finds its joints below the nearest animator; a rigid one hangs at its object.
void BindToSkeleton(Renderer& renderer, const Mesh& mesh);
