// Somebody of the game on a page: drawn once into the picture beside it, in the kit of a side, and then at no cost.
#pragma once
#include "platform/maths/Maths.h"
#include "presentation/figure/AnimationSheet.h"

class Camera;
class Picture;
struct Texture;

class FigurePicture : public Behaviour {
public:
    SheetFigure Figure;
    Vec2 Pixels{512, 768};                   // of the drawing
    Vec3 From{0, 1.2f, -6}, At{0, 0.95f, 0}; // of the camera: the figure stands at 0 0 0 and looks to -z
    float FieldOfView = 22, Appears = 0.3f;  // degrees; seconds

    void Wear(const std::string& kit); // of another side; whites stay whites

protected:
    void Awake() override;
    void Update() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void SetUp();
    void Clear();
    Ref<Picture> Shown;
    Ref<SceneObject> Stage;
    std::shared_ptr<Texture> Drawing;
    int Frames = 0;
    bool IsDue = true;
    static inline Ref<FigurePicture> AtWork; // one after the other, so that no frame has to draw them all
};
