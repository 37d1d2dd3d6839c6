// A sheet of figures that hold still at telling moments: `--scene AnimationSheet --screenshot FILE` shows whether clips read
// well.
#pragma once

struct SheetFigure {
    std::string Role; // Batsman, Bowler, Keeper, Fielder, Umpire or Commentator
    std::string Clip; // without one: whatever the controller's first state shows
    float Frame = 0;
    float Turn = 0;         // degrees
    std::string Side, Head; // a kit and a head of resources/figures.xml
    int Number = 7;
    bool Mirrored = false;     // left-handed
    bool Plays = false;        // goes on moving
    std::optional<Vec3> Place; // outside the rows
    std::string Cap;           // cap_01 or cap_02, for whom the role gives none
};
void Dress(SceneObject& figure, const SheetFigure& given); // a copy of templates/Figure

class AnimationSheet : public Behaviour {
public:
    std::vector<SheetFigure> Figures;
    int Columns = 8;
    float Across = 1.7f, Down = 2.3f; // metres between them; a flat sheet stands upright, rows above each other
    bool Flat = true;
    std::string Signals; // a controller; an umpire more for each move of it, so that a new one is seen by itself
    bool Alone = true;   // brings its own sky and grass

    void Act(size_t who, const std::string& clip);     // once; then he goes on as before
    void DressAnew(size_t who);                        // as his record tells by now
    void Watch(size_t who, std::optional<Vec3> point); // with his head, until there is none
    Ref<SceneObject> Figure(size_t who) const;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    struct Acting {
        std::string Clip;
        float Frame = 0;
    };
    struct Gaze {
        Vec3 At;
        bool IsOver = false;
        float Share = 0;
    };
    std::vector<Ref<SceneObject>> Shown;
    std::map<size_t, Gaze> Gazes;
    std::map<size_t, Acting> Acts;
    float Passed = 0;
};
