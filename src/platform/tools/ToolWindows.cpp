/*
 * Shows tool windows with ImGui, drawn through the engine's own canvas, and lets scripts find
 * their widgets by label. Tools::Add registers a window; while the tools are visible, the draw
 * phase calls the open tool's Contents, which builds its widgets with the functions of Tools.
 * ImGui's triangles then become canvas triangles and glyphs. Widgets also record their labels and
 * positions, and scripts are answered from the last finished frame. The widget functions need a
 * running ImGui frame, so they belong inside Contents. ImGui counts y downwards and the engine
 * upwards, so positions are flipped wherever they pass between the two.
 */
#include "platform/tools/ToolWindows.h"
#include "platform/application/ScriptedInput.h"
#include "platform/application/Window.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Canvas2D.h"
#include "platform/rendering/Rendering.h"
#include <SDL.h>
#include <imgui.h>
#include <imgui_stdlib.h>

namespace {
struct Tool {
    std::string Name;
    std::function<void()> Contents;
    bool IsOpen = false;
};
// The list is a static inside a function, so Tools::Add can be called from static initialisers in
// any order.
std::vector<Tool>& All() { // all tool windows, sorted by name
    static std::vector<Tool> all;
    return all;
}
bool AreToolWindowsVisible = false;
std::shared_ptr<Texture> ToolFontTexture;
// Positions of the widgets by label, in pixels, for taps in scripts.
std::map<std::string, Vec2, std::less<>> WidgetPositions, WidgetPositionsInThisFrame;
// The text of this frame is collected line by line and replaces that of the last frame when the
// frame is complete, so a search never sees half a frame.
std::string ToolTextInLastFrame, ToolTextInThisFrame;
// Text that was typed between frames waits here until the next ImGui frame.
std::vector<std::string> PendingInput;
// Holds the fingers that are down and did not land on a button, with the time at which they came
// down.
std::map<int, double> FingerDownTimes;

// Must be called directly after the widget, because ImGui reports the rectangle of the last item.
// Widgets that are scrolled out of view are left out, as a tap could not reach them.
void RecordWidgetPosition(const std::string& label) {
    if (!ImGui::IsItemVisible()) return;
    const ImVec2 least = ImGui::GetItemRectMin(), most = ImGui::GetItemRectMax();
    const float height = Window::Size().y;
    // Scripts drag a slider at its left end, because its label on the right cannot be dragged.
    const float left = least.x, across = std::min(most.x - left, 30.0f);
    // A widget from x 100 to 400 is tapped at 115, and one from 100 to 120 at its middle, 110. If
    // two widgets share a label, the first one keeps it.
    WidgetPositionsInThisFrame.try_emplace(label, left + across / 2, height - (least.y + most.y) / 2);
    ToolTextInThisFrame += label + "\n";
}

// With Ctrl these keys select, copy, paste and cut text.
constexpr std::pair<int, const char*> ClipboardKeys[]{{ImGuiKey_A, "a"}, {ImGuiKey_C, "c"}, {ImGuiKey_V, "v"}, {ImGuiKey_X, "x"}};

void SetUpImGui() {
    IMGUI_CHECKVERSION();
    ImGui::CreateContext();
    auto& io = ImGui::GetIO();
    // Keeps ImGui from saving window positions to a file of its own.
    io.IniFilename = nullptr;
    // KeyMap tells ImGui which entry of KeysDown belongs to a key. BuildImGuiFrame must use the
    // same numbers: 1 and 2 here, and the character code for the letters below, such as 97 for
    // "a".
    io.KeyMap[ImGuiKey_Backspace] = 1;
    io.KeyMap[ImGuiKey_Enter] = 2;
    for (const auto& [key, name] : ClipboardKeys) io.KeyMap[key] = *name;
    io.SetClipboardTextFn = [](void*, const char* text) { SDL_SetClipboardText(text); };
    io.GetClipboardTextFn = [](void*) -> const char* {
        // ImGui uses the text after this function has returned, so it is kept until the next call,
        // which frees it with SDL's own function.
        static std::unique_ptr<char, decltype(&SDL_free)> text(nullptr, SDL_free);
        text.reset(SDL_GetClipboardText());
        return text.get();
    };
    ImFontConfig font;
    font.OversampleH = 1;
    font.PixelSnapH = true;
    if (!io.Fonts->AddFontFromFileTTF("/usr/share/fonts/truetype/roboto/unhinted/RobotoTTF/Roboto-Regular.ttf", 17, &font))
        io.Fonts->AddFontDefault();
    uint8_t* pixels = nullptr;
    int width = 0, height = 0;
    io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
    std::vector<uint8_t> rows; // textures of the engine begin with the lowest row
    // A pixel has four bytes. Because the rows are turned over here, DrawToolWindows must turn the
    // texture coordinates over as well.
    for (int row = height - 1; row >= 0; --row) rows.insert(rows.end(), pixels + row * width * 4, pixels + (row + 1) * width * 4);
    ToolFontTexture = Texture::FromBytes(width, height, rows);
    auto& style = ImGui::GetStyle();
    ImGui::StyleColorsDark();
    // Textured lines would not use the white pixel, and DrawToolWindows would take their triangles
    // for letters.
    style.AntiAliasedLinesUseTex = false;
    style.WindowRounding = 6;
    style.Colors[ImGuiCol_WindowBg].w = 0.97f;
}

void BuildToolWindows() {
    const ImVec2 screen = ImGui::GetIO().DisplaySize;
    ImGui::SetNextWindowPos({8, 8}, ImGuiCond_FirstUseEver);
    ImGui::Begin("Tools", nullptr, ImGuiWindowFlags_AlwaysAutoResize);
    for (auto& tool : All()) {
        if (!Tools::Button(tool.Name)) continue;
        // Read before the loop closes all tools, so that pressing the button of an open tool
        // closes it.
        const bool isWanted = !tool.IsOpen;
        for (auto& other : All()) other.IsOpen = false; // several open windows would overlap
        tool.IsOpen = isWanted;
    }
    ImGui::End();
    for (auto& tool : All()) {
        if (!tool.IsOpen) continue;
        // Applies whenever the window appears; while it stays open, the user can move and resize
        // it. On a screen 640 wide, the window is 450 wide instead of 560.
        ImGui::SetNextWindowPos({180, 8}, ImGuiCond_Appearing);
        ImGui::SetNextWindowSize({std::min(560.0f, screen.x - 190), std::min(600.0f, screen.y - 16)}, ImGuiCond_Appearing);
        // ImGui does not show what follows "##" but counts it as part of the window's identity.
        // `Begin` returns false for a collapsed window, whose contents are then skipped, yet `End`
        // must follow in both cases.
        if (ImGui::Begin((tool.Name + "##window").c_str(), &tool.IsOpen)) tool.Contents();
        ImGui::End();
    }
}

void BuildImGuiFrame(float seconds) {
    auto& io = ImGui::GetIO();
    const Vec2 size = Window::Size();
    io.DisplaySize = {size.x, size.y};
    // ImGui needs a time above zero, but a frame may be built with 0 seconds.
    io.DeltaTime = std::max(seconds, 0.001f);
    // Backspace and Enter arrive as text, but ImGui's fields expect them as keys. The exchange
    // empties the list, so no text is entered twice.
    for (const std::string& text : std::exchange(PendingInput, {}))
        if (text == "\b" || text == "\n")
            io.KeysDown[text == "\b" ? 1 : 2] = true;
        else
            io.AddInputCharactersUTF8(text.c_str());
    for (const auto& [key, name] : ClipboardKeys) io.KeysDown[static_cast<size_t>(*name)] = WasKeyPressed(name);
    io.KeyCtrl = InputControlValue("Keyboard/left Ctrl") + InputControlValue("Keyboard/right Ctrl") > 0;
    ImGui::NewFrame();
    BuildToolWindows();
    ImGui::Render();
    // Typed text brings no release of the key, so both keys are let go here; otherwise they would
    // stay down and repeat.
    io.KeysDown[1] = io.KeysDown[2] = false;
    // The finished frame's positions take over, and the next frame starts with an empty map.
    WidgetPositions = std::exchange(WidgetPositionsInThisFrame, {});
    ToolTextInLastFrame = std::exchange(ToolTextInThisFrame, {});
}

// Collects plain triangles and draws them together. The collected ones must be drawn before a
// letter and before a change of the clip area, or shapes would appear in the wrong order or be cut
// wrongly.
void DrawToolWindows() {
    const auto* data = ImGui::GetDrawData();
    // There is no draw data before the first frame has been rendered.
    if (!data) return;
    const float height = Window::Size().y;
    // ImGui gives shapes without a texture the coordinates of this one white pixel, which is how
    // plain triangles are told from letters below.
    const ImVec2 white = ImGui::GetIO().Fonts->TexUvWhitePixel;
    std::vector<Vec2> points;
    std::vector<Colour> colours;
    const auto flush = [&] {
        if (!points.empty()) Canvas2D::Triangles(points, colours);
        points.clear();
        colours.clear();
    };
    const auto at = [&](const ImDrawVert& corner) { return Vec2(corner.pos.x, height - corner.pos.y); };
    const auto tint = [](const ImDrawVert& corner) {
        const ImVec4 colour = ImGui::ColorConvertU32ToFloat4(corner.col);
        return Colour{colour.x, colour.y, colour.z, colour.w};
    };
    for (int list = 0; list < data->CmdListsCount; ++list) {
        const ImDrawList& drawing = *data->CmdLists[list];
        for (const ImDrawCmd& command : drawing.CmdBuffer) {
            const ImVec4& clip = command.ClipRect;
            // ImGui gives left, top, right and bottom; the engine takes left, lowest edge, width
            // and height. With a height of 600, (10, 20, 110, 70) becomes (10, 530, 100, 50).
            Canvas2D::SetClip(Rect{clip.x, height - clip.w, clip.z - clip.x, clip.w - clip.y});
            for (unsigned i = 0; i < command.ElemCount; i += 3) {
                // Indices count from the command's own first vertex, so both offsets are added.
                const auto corner = [&](unsigned k) -> const ImDrawVert& {
                    return drawing.VtxBuffer[static_cast<int>(command.VtxOffset +
                                                              drawing.IdxBuffer[static_cast<int>(command.IdxOffset + i + k)])];
                };
                if (corner(0).uv.x == white.x && corner(0).uv.y == white.y) {
                    for (unsigned k = 0; k < 3; ++k) {
                        points.push_back(at(corner(k)));
                        colours.push_back(tint(corner(k)));
                    }
                    continue;
                }
                flush();
                // A letter consists of two triangles; corner 0 is its upper left corner, corner 2 the lower right one.
                const ImDrawVert &first = corner(0), &last = corner(2);
                const float left = std::min(first.pos.x, last.pos.x), right = std::max(first.pos.x, last.pos.x);
                // The texture is upside down compared with ImGui's, so a letter from v 0.25 to 0.5
                // begins at 1 - 0.5 = 0.5 and is 0.25 high.
                Canvas2D::Glyph(CornersOf({left, height - last.pos.y, right - left, last.pos.y - first.pos.y}), ToolFontTexture,
                                {first.uv.x, 1 - last.uv.y, last.uv.x - first.uv.x, last.uv.y - first.uv.y}, tint(first));
                // Skips the letter's second triangle, because the glyph already covers both.
                // Together with the loop's own step, this moves on by six indices.
                i += 3;
            }
            flush();
        }
    }
    // Removes the clip area, which would otherwise cut whatever is drawn next.
    Canvas2D::SetClip(std::nullopt);
}

// Three fingers that come down within 0.2 seconds open or close the tools. Fingers on buttons do not count, because a player
// may touch the screen with two thumbs and a palm.
bool IsThreeFingerTap(const TouchEvent& event) {
    if (event.TouchPhase == TouchEvent::Phase::Moved) return false;
    // A press or release forgets the finger's old time, so a lifted finger no longer counts.
    FingerDownTimes.erase(event.Finger);
    if (event.TouchPhase != TouchEvent::Phase::Pressed) return false;
    const auto below = TouchedElementAt(event.Pixel);
    const auto widget = below ? below->InParents<Touchable>() : Ref<Touchable>();
    // A scroll view fills large areas without being a button, so touches on it still count.
    if (widget && !widget.As<ScrollView>()) return false;
    FingerDownTimes[event.Finger] = Time::RealNow();
    // Fingers at 0, 0.1 and 0.15 seconds toggle the tools with the third one. If the third comes
    // at 0.25, the first is too old. A quick fourth finger makes the count 4 and does not toggle
    // again.
    return std::ranges::count_if(FingerDownTimes, [](const auto& finger) { return Time::RealNow() - finger.second < 0.2; }) == 3;
}
bool HandleTouch(const TouchEvent& event) { // gets touches before the game does
    using Phase = TouchEvent::Phase;
    if (IsThreeFingerTap(event)) Tools::Toggle();
    // ImGui has a single pointer here, so only finger 0 moves it.
    if (!AreToolWindowsVisible || event.Finger != 0) return false;
    auto& io = ImGui::GetIO();
    io.MousePos = {event.Pixel.x, Window::Size().y - event.Pixel.y};
    if (event.TouchPhase == Phase::Moved) return io.WantCaptureMouse && io.MouseDown[0];
    // Uses the positions of the windows in the last frame, because ImGui does not know yet that the pointer has moved here.
    bool isOver = false;
    // Runs at most once; the loop form only allows for missing draw data. The clip areas of the
    // draw commands serve as the areas that the windows cover.
    for (const auto* list = ImGui::GetDrawData(); list && !isOver;) {
        for (int i = 0; i < list->CmdListsCount; ++i)
            for (const auto& command : list->CmdLists[i]->CmdBuffer)
                isOver |= io.MousePos.x >= command.ClipRect.x && io.MousePos.x < command.ClipRect.z &&
                          io.MousePos.y >= command.ClipRect.y && io.MousePos.y < command.ClipRect.w;
        break;
    }
    // The release of a press that began on a tool window is claimed too, even if the finger has
    // left the window.
    const bool was = io.MouseDown[0];
    io.MouseDown[0] = event.TouchPhase == Phase::Pressed && isOver;
    return was || io.MouseDown[0];
}

[[maybe_unused]] const bool AreToolWindowsRegistered = [] {
    InterceptTouch = HandleTouch;
    // Typed text is taken only while a text field of the tools is active; otherwise it is left to
    // the game.
    InterceptText = [](const std::string& text) {
        if (!AreToolWindowsVisible || !ImGui::GetIO().WantTextInput) return false;
        PendingInput.push_back(text);
        return true;
    };
    FindTextInToolWindows = [](const std::string& label) -> std::optional<Vec2> {
        const auto spot = WidgetPositions.find(label);
        return AreToolWindowsVisible && spot != WidgetPositions.end() ? std::optional(spot->second) : std::nullopt;
    };
    IsTextInToolWindows = [](const std::string& text) {
        return AreToolWindowsVisible && ToolTextInLastFrame.find(text) != std::string::npos;
    };
    OnFramePhase(FramePhase::Input, 1, [](float) {
        if (WasKeyPressed("f1")) Tools::Toggle();
    });
    return OnFramePhase(FramePhase::Draw, -4, [](float seconds) { // order -4: after the pages, so that the tools are on top
        if (!AreToolWindowsVisible) return;
        // With 0 seconds the existing frame is drawn again instead of being rebuilt, unless there
        // is none yet.
        if (seconds > 0 || !ImGui::GetDrawData()) BuildImGuiFrame(seconds);
        // While the window need not draw, frames are still built, so scripts can find and use the
        // widgets.
        if (Window::ShouldDrawEveryFrame() || seconds <= 0) DrawToolWindows();
    });
}();
} // namespace

// Returns true so that the call can initialise a static constant. It must not be called from a
// tool's Contents, because growing the list moves the tools while BuildToolWindows walks through
// them.
bool Tools::Add(std::string name, std::function<void()> contents) {
    auto& all = All();
    all.insert(std::ranges::upper_bound(all, name, {}, &Tool::Name), {std::move(name), std::move(contents)});
    return true;
}
void Tools::Toggle() {
    AreToolWindowsVisible = !AreToolWindowsVisible;
    // ImGui is set up when the tools are first shown. The other functions rely on this: visible
    // tools mean that a context exists.
    if (AreToolWindowsVisible && !ImGui::GetCurrentContext()) SetUpImGui();
}
bool Tools::AreWindowsVisible() { return AreToolWindowsVisible; }
// Shows the tools if needed, but closing a tool does not hide them. Unlike the buttons in the
// "Tools" window, this leaves other open tools as they are.
void Tools::Open(std::string_view name, bool isOpen) {
    if (isOpen && !AreToolWindowsVisible) Toggle();
    for (auto& tool : All())
        if (tool.Name == name) tool.IsOpen = isOpen;
}

void Tools::Text(const std::string& text) {
    // The text is passed as an argument, not as the format, so a percent sign in it is harmless.
    // Unlike a widget's label, it is recorded for scripts even when it is scrolled out of view.
    ImGui::TextWrapped("%s", text.c_str());
    ToolTextInThisFrame += text + "\n";
}
void Tools::Heading(const std::string& text) {
    ImGui::Separator();
    ImGui::TextColored({1, 0.78f, 0.2f, 1}, "%s", text.c_str());
    ToolTextInThisFrame += text + "\n";
}
void Tools::SameLine() { ImGui::SameLine(); }
bool Tools::Button(const std::string& label) {
    const bool isPressed = ImGui::Button(label.c_str());
    RecordWidgetPosition(label);
    return isPressed;
}
bool Tools::Checkbox(const std::string& label, bool& value) {
    const bool hasChanged = ImGui::Checkbox(label.c_str(), &value);
    RecordWidgetPosition(label);
    return hasChanged;
}
bool Tools::Number(const std::string& label, float& value, float least, float most) {
    ImGui::SetNextItemWidth(170);
    // Dragging by one pixel changes the value by 1/300 of the range: 0.1 for a range from 0 to 30.
    // The flag applies the limits to typed numbers too.
    const bool hasChanged =
        ImGui::DragFloat(label.c_str(), &value, (most - least) / 300, least, most, "%.3g", ImGuiSliderFlags_AlwaysClamp);
    RecordWidgetPosition(label);
    return hasChanged;
}
bool Tools::Number(const std::string& label, int& value, int least, int most) {
    ImGui::SetNextItemWidth(170);
    const bool hasChanged = ImGui::InputInt(label.c_str(), &value);
    // InputInt knows no limits, so the value is clamped here, on every call and not just after an
    // edit.
    value = std::clamp(value, least, most);
    RecordWidgetPosition(label);
    return hasChanged;
}
bool Tools::ComboBox(const std::string& label, int& index, const std::vector<std::string>& names) {
    ImGui::SetNextItemWidth(220);
    bool hasChanged = false;
    // An index outside the list shows an empty choice, which EditFields uses for unknown enum
    // values.
    const bool isKnown = index >= 0 && index < std::ssize(names);
    const bool isOpen = ImGui::BeginCombo(label.c_str(), isKnown ? names[static_cast<size_t>(index)].c_str() : "");
    // Recorded before the list is handled, so a script can tap the closed box by its label and
    // then an entry by its name.
    RecordWidgetPosition(label);
    if (!isOpen) return false;
    for (int i = 0; i < std::ssize(names); ++i) {
        if (ImGui::Selectable(names[static_cast<size_t>(i)].c_str(), i == index)) {
            index = i;
            hasChanged = true;
        }
        RecordWidgetPosition(names[static_cast<size_t>(i)]);
    }
    ImGui::EndCombo();
    return hasChanged;
}
// The text changes while the user types, but the result is true only when Enter is pressed.
bool Tools::TextField(const std::string& label, std::string& text) {
    ImGui::SetNextItemWidth(280);
    const bool isEnded = ImGui::InputText(label.c_str(), &text, ImGuiInputTextFlags_EnterReturnsTrue);
    RecordWidgetPosition(label);
    return isEnded;
}
bool Tools::MultilineField(const std::string& label, std::string& text, int rows) {
    ImGui::TextWrapped("%s", label.c_str()); // the label is above the field, as there is no space beside it
    const bool hasChanged =
        ImGui::InputTextMultiline(("##" + label).c_str(), &text, {-1, static_cast<float>(rows) * ImGui::GetTextLineHeight() + 8});
    RecordWidgetPosition(label);
    return hasChanged;
}
void Tools::PlotLine(const std::vector<Vec2>& points, Vec2 from, Vec2 to, Colour tint, float size) {
    PlotLines({points}, from, to, {tint}, size);
}
// Draws each list of points as a line in a box twice as wide as it is high. `from` and `to` are
// the values at the lower left and upper right corners and must differ in both directions, because
// their difference is a divisor. `tints` needs at least one colour; the last one serves all
// further lines.
void Tools::PlotLines(const std::vector<std::vector<Vec2>>& lines, Vec2 from, Vec2 to, const std::vector<Colour>& tints,
                      float size) {
    const ImVec2 corner = ImGui::GetCursorScreenPos(), end{corner.x + size * 2, corner.y + size};
    auto& drawing = *ImGui::GetWindowDrawList();
    drawing.AddRectFilled(corner, end, IM_COL32(20, 40, 30, 255));
    drawing.PushClipRect(corner, end, true);
    // With size 100, from (0, 0) and to (10, 1), the point (5, 0.25) lies 100 to the right of the
    // box's upper left corner and 75 below it.
    const auto place = [&](Vec2 point) {
        const Vec2 part = (point - from) / (to - from);
        return ImVec2(corner.x + part.x * size * 2, corner.y + (1 - part.y) * size);
    };
    for (size_t line = 0; line < lines.size(); ++line) {
        const Colour& tint = tints[std::min(line, tints.size() - 1)];
        for (size_t i = 1; i < lines[line].size(); ++i)
            drawing.AddLine(place(lines[line][i - 1]), place(lines[line][i]),
                            ImGui::ColorConvertFloat4ToU32({tint.R, tint.G, tint.B, tint.A}), 2);
    }
    drawing.PopClipRect();
    // Drawing into the list does not move ImGui's layout, so this reserves the space for the box.
    ImGui::Dummy({size * 2, size});
}

// Shows one widget per field, chosen by the field's kind, and writes an edited value straight into
// `record`. Kinds without a case get no widget. A text field reports a change only on Enter,
// although its text is already changed while typing.
bool Tools::EditFields(const TypeInfo& type, void* record) {
    ImGui::PushID(record); // a window may show several records with fields of the same name
    bool hasChanged = false;
    for (const ReflectedFieldInfo& field : type.Fields) {
        const TypeInfo& kind = field.Type();
        void* value = field.GetFieldAddress(record);
        switch (kind.ValueKind) {
        case TypeInfo::Kind::Bool: hasChanged |= Checkbox(field.Name, *static_cast<bool*>(value)); break;
        case TypeInfo::Kind::Integer: {
            int number = static_cast<int>(kind.GetInteger(value));
            // `SetInteger` can turn a number down, and then the field does not count as changed.
            if (Number(field.Name, number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()) &&
                kind.SetInteger(value, number))
                hasChanged = true;
            break;
        }
        case TypeInfo::Kind::Float: {
            auto number = static_cast<float>(kind.GetFloat(value));
            // The value is written back only after an edit, so a number outside these limits
            // survives being shown.
            if (Number(field.Name, number, -1000, 1000)) {
                kind.SetFloat(value, number);
                hasChanged = true;
            }
            break;
        }
        case TypeInfo::Kind::Enum: {
            const auto names = Types::EnumNames(kind.Id);
            const auto now = std::ranges::find(names, Types::EnumName(kind.Id, kind.GetInteger(value)));
            // A value without a name gives an index just past the end, and the box then shows an
            // empty choice.
            int index = static_cast<int>(now - names.begin());
            if (ComboBox(field.Name, index, names)) {
                kind.SetInteger(value, *Types::EnumValue(kind.Id, names[static_cast<size_t>(index)]));
                hasChanged = true;
            }
            break;
        }
        case TypeInfo::Kind::Text: hasChanged |= TextField(field.Name, *static_cast<std::string*>(value)); break;
        default: break;
        }
    }
    ImGui::PopID();
    return hasChanged;
}
