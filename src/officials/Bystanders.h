#pragma once

class Camera;
class Renderer;

// A picture is about somebody. Whoever else stands before him, beside him or close behind him is not drawn until the next cut.
class Bystanders {
public:
    void Hide(const Camera& eye, const std::vector<Ref<SceneObject>>& heroes, float behind); // metres behind the last of them
    void ShowAgain();

private:
    std::vector<Ref<Renderer>> Hidden;
};
