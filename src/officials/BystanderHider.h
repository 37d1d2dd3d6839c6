#pragma once

class Camera;
class Renderer;

// Hides people who would disturb a camera's view of the main characters: those in front of them, beside them or close behind
// them. They stay hidden until the next cut.
class BystanderHider {
public:
    // Hides people up to `behind` metres behind the farthest of `heroes`, the main characters.
    void Hide(const Camera& eye, const std::vector<Ref<SceneObject>>& heroes, float behind);
    void ShowHiddenPeople();

private:
    std::vector<Ref<Renderer>> HiddenRenderers;
};
