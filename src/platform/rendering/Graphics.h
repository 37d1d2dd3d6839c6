// OpenGL ES behind the scene and the interface.
#pragma once
#include <unordered_set>

#include "platform/physics/Layers.h"

class Camera;
class Material;
struct Copies;
struct Mesh;
struct Program;
struct ShaderFile;
struct Texture;

struct Graphics {
    static bool IsReady(); // there is a context
    static bool IsBeingPainted(const Texture& texture);
    static uint32_t Upload(const Texture& texture);
    static std::vector<uint8_t> ReadBack(const Texture& texture);
    static uint32_t FrameOf(const Texture& target);                     // to draw into
    static std::shared_ptr<Texture> DepthTarget(int width, int height); // holds how far away each pixel is, for effects
    static void Bind(const Mesh& mesh);                                 // uploads it first
    static void Bind(const Mesh& mesh, Copies& copies, uint32_t firstCopy);
    static void Apply(const Program& program, const Material& material);
    static void Release(const Texture& texture);
    static void ReleaseFrame(const Texture& target); // what was drawn into it stays
    static void Release(const Mesh& mesh);
    static void Release(const Copies& copies);
    static void FreeReleased();
    static bool IsForGood; // what is drawn now is kept: it waits for pictures that are still being painted
    static void DrawScene(Vec2 screen);
    static void DrawInterface(Vec2 screen);
    static bool IsShown(Vec2 screen); // what is to be drawn is what the window shows already
    static void DrawTriangle();       // over the whole picture

    struct Item;  // a renderer in this frame
    struct Piece; // a part of it with one material, for one camera
private:
    static bool MayPrepare(); // still in this frame; whoever may not leaves something out
    static inline bool LeftOut = false;
    static std::optional<uint64_t> StillScene(); // stands for all that its cameras see, while the game's clock stands
    class Preparing {                            // measures it
    public:
        explicit Preparing(bool isNew);
        ~Preparing();
        Preparing(const Preparing&) = delete;

    private:
        static double Seconds();
        double Begun;
    };
    static std::unordered_set<const Material*> DrawnBefore;
    static const ShaderFile& FileOf(const Material& material);
    static void AddLevels(const Mesh& mesh);
    // Where the corners of each part begin, and the last one ends, when a pixel covers so many metres.
    static const std::vector<uint32_t>& PartsFor(const Mesh& mesh, float grain);
    static float GrainOf(const Camera& camera); // metres that a pixel covers one metre away
    static void Measure(const Mesh& mesh, Copies& copies);
    static void CollectItems();
    static void CollectPieces(const Camera& camera, const Mat4& clip);
    static void DrawCamera(Camera& camera, Vec2 screen);
    static void DrawShadows(const Camera& camera);
    static void DrawCasters(const ShaderFile& how, LayerMask layers, const std::function<float(const Item&)>& grainOf,
                            const std::function<void(const Program&)>& begin);
    static LayerMask ThrownFlat(const Camera& camera);
    static void DrawFlatShadows(const Camera& camera, const Mat4& clip);
    static void DrawPiece(const Item& item, uint32_t first, uint32_t count, const Program& program);
    static void DrawPieces(bool areBlended);
    static void DrawSky(const Mat4& clip);
    static void DrawRibbons(const Camera& camera);
};
