// Everything that people wear: objects of the catalogue, which are found by key and made when they are first needed.
#pragma once

class Renderer;
struct Mesh;

// Called before the people of a match are dressed: unloads clothes that nobody wears or has worn in the last match. A phone has
// too little memory for the clothes of every team.
void UnloadUnwornBodyParts();

// Connects a skinned mesh to the joints below the nearest animator. A rigid mesh simply follows its own object.
void BindToSkeleton(Renderer& renderer, const Mesh& mesh);
