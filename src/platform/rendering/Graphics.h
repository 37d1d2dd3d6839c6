// OpenGL ES behind the scene and the interface.
#pragma once
#include "platform/rendering/Rendering.h"

struct Program {
    uint32_t Handle = 0;
    bool IsBlended = false, ShowsBothSides = false, IsLast = false; // told by comments at the file's head
    int Find(std::string_view uniform) const;

private:
    mutable std::map<std::string, int, std::less<>> Places;
};

struct Graphics {
    static bool IsReady(); // there is a context
    static const Program& ProgramFor(const std::string& shader, bool isSkinned);
    static void ForgetPrograms(); // after a change of quality
    static uint32_t Upload(const Texture& texture);
    static void Bind(const Mesh& mesh); // uploads it first
    static void Apply(const Program& program, const Material& material);
    static void Release(Texture& texture);
    static void Release(Mesh& mesh);
    static void DrawScene(Vec2 screen);
    static void DrawInterface(Vec2 screen);

private:
    struct Piece;
    static void DrawCamera(const Camera& camera, Vec2 screen);
    static void DrawShadows(const Camera& camera, const std::vector<Piece>& pieces);
    static void DrawPiece(const Piece& piece, const Program& program);
    static std::vector<Piece> PiecesFor(const Camera& camera, bool forShadows);
    static void DrawRibbons(const Camera& camera);
};
