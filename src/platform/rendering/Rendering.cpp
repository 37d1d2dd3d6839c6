#include "platform/rendering/Rendering.h"

#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#include <stb/stb_image.h>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Log.h"
#include "platform/core/StepInterpolation.h"
#include "platform/rendering/AllEnabled.h"
#include "platform/rendering/Graphics.h"
#include "platform/rendering/Shaders.h"

std::shared_ptr<Texture> Texture::FromBytes(int width, int height, std::span<const uint8_t> rgba) {
    if (width <= 0 || height <= 0 || rgba.size() != static_cast<size_t>(width) * static_cast<size_t>(height) * 4) {
        Log::Write(LogLevel::Error, "A texture's size does not fit its bytes");
        return nullptr;
    }
    auto texture = std::make_shared<Texture>();
    texture->Width = width;
    texture->Height = height;
    texture->Pixels().assign(rgba.begin(), rgba.end());
    return texture;
}
std::shared_ptr<Texture> Texture::PaintedOnDemand(int width, int height, std::function<Bytes()> paint) {
    auto texture = std::make_shared<Texture>();
    texture->Width = width;
    texture->Height = height;
    texture->Painter = std::move(paint);
    return texture;
}
Texture::Bytes& Texture::Pixels() const {
    if (Painter) PixelData = std::exchange(Painter, nullptr)();
    if (std::exchange(ArePixelsOnlyInDriver, false)) PixelData = Graphics::ReadBack(*this);
    return PixelData;
}
void Texture::MarkChanged(int firstRow, int rows) {
    ++Version;
    const bool isFirst = ChangedRowsEnd == 0;
    FirstChangedRow = isFirst ? firstRow : std::min(FirstChangedRow, firstRow);
    ChangedRowsEnd = std::max(ChangedRowsEnd, firstRow + rows);
}
std::shared_ptr<Texture> Texture::RenderTarget(int width, int height) {
    auto texture = std::make_shared<Texture>();
    texture->Width = std::max(1, width);
    texture->Height = std::max(1, height);
    texture->IsRenderTarget = true;
    return texture;
}
Texture::~Texture() { Graphics::Release(*this); }
Mesh::~Mesh() { Graphics::Release(*this); }
MeshInstances::~MeshInstances() { Graphics::Release(*this); }

void Mesh::MarkChanged() {
    Graphics::Release(*this);
    MeshHandles = {};
    CachedExtent.reset();
    DetailLevels.clear();
}

Bounds Mesh::Extent() const {
    if (CachedExtent || Points.empty()) return CachedExtent.value_or(Bounds());
    Vec3 least = Points[0], most = least;
    for (const Vec3& point : Points) {
        least = glm::min(least, point);
        most = glm::max(most, point);
    }
    CachedExtent = Bounds{(least + most) * 0.5f, most - least};
    return *CachedExtent;
}

Material::Material(std::string shader) : ShaderName(std::move(shader)) {}
bool Material::Has(std::string_view property) const { return Find(property) != nullptr; }
const Material::Value* Material::Find(std::string_view property) const {
    if (const auto own = Values.find(property); own != Values.end()) return &own->second;
    if (!File) File = ShaderFile::Find(ShaderName);
    if (!File) return nullptr;
    const auto known = File->Values.find(property);
    if (known == File->Values.end()) return nullptr;
    const Value* shared = RenderingSettings::FindGlobalShaderValue(property);
    return shared ? shared : &known->second;
}
void Material::Set(std::string_view property, Value value) {
    const auto own = Values.find(property);
    if (own != Values.end() && own->second == value) return;
    ++MaterialChangeCount;
    Values.insert_or_assign(std::string(property), std::move(value));
}
void Material::SetOffset(std::string_view texture, Vec2 offset) {
    Set(std::string(texture) + "_ST", Vec4(1, 1, offset.x, offset.y));
}

#define DEFINE_ON_ENABLE_AND_DISABLE(Type)                                                                                       \
    void Type::OnEnable() { AllEnabled<Type>().push_back(this); }                                                                \
    void Type::OnDisable() { std::erase(AllEnabled<Type>(), this); }
DEFINE_ON_ENABLE_AND_DISABLE(VirtualCamera)
void Camera::OnEnable() { AllEnabled<Camera>().push_back(this); }
void Camera::OnDisable() {
    std::erase(AllEnabled<Camera>(), this);
    // saves memory: the menus show dozens of characters in textures that are drawn only once
    if (Target) Graphics::ReleaseFramebuffer(*Target);
}
DEFINE_ON_ENABLE_AND_DISABLE(Light)
DEFINE_ON_ENABLE_AND_DISABLE(Renderer)

Material& Renderer::UniqueMaterial(int index) {
    const auto place = static_cast<size_t>(index);
    while (Materials.size() <= place) Materials.push_back(std::make_shared<Material>("Lit"));
    if (ClonedMaterialIndices.insert(index).second) Materials[place] = std::make_shared<Material>(*Materials[place]);
    return *Materials[place];
}

Ref<Camera> Camera::Main() {
    Ref<Camera> main;
    for (Camera* camera : AllEnabled<Camera>()) {
        if (camera->Object().Tag == "MainCamera") return camera;
        if (!main && !camera->Target) main = camera;
    }
    return main;
}

Mat4 Camera::View() const {
    const Quat back = glm::inverse(Object().Rotation());
    Mat4 view = glm::mat4_cast(back);
    view[3] = Vec4(back * -Object().Position(), 1);
    return view;
}

Mat4 Camera::Projection() const {
    const Vec2 screen = Target ? Vec2(Target->Width, Target->Height) : Window::Size();
    const float width = std::clamp(Viewport.X + Viewport.Width, 0.0f, 1.0f) - std::clamp(Viewport.X, 0.0f, 1.0f);
    const float height = std::clamp(Viewport.Y + Viewport.Height, 0.0f, 1.0f) - std::clamp(Viewport.Y, 0.0f, 1.0f);
    const float aspect = height > 0 ? screen.x * width / (screen.y * height) : 1;
    const float size = 1 / std::tan(std::clamp(FieldOfView, 1.0f, 170.0f) * 0.0087266463f);
    Mat4 projection(0);
    projection[0][0] = size / std::max(aspect, 0.01f);
    projection[1][1] = size;
    projection[2][2] = (Far + Near) / (Far - Near);
    projection[2][3] = 1;
    projection[3][2] = -2 * Far * Near / (Far - Near);
    return projection;
}

Vec3 Camera::ToViewport(Vec3 world) const {
    const Vec4 at = Projection() * View() * Vec4(world, 1);
    const float way = std::abs(at.w) > 1e-6f ? at.w : 1e-6f;
    return {at.x / way * 0.5f + 0.5f, at.y / way * 0.5f + 0.5f, at.w};
}

Vec3 Camera::RayThrough(Vec2 pixel) const {
    const Vec2 screen = Window::Size();
    const float x = ((pixel.x / screen.x - Viewport.X) / Viewport.Width) * 2 - 1,
                y = ((pixel.y / screen.y - Viewport.Y) / Viewport.Height) * 2 - 1;
    const Mat4 projection = Projection();
    return Normalised(Object().Rotation() * Vec3(x / projection[0][0], y / projection[1][1], 1));
}

std::shared_ptr<Material> RenderingSettings::Sky;
std::vector<ShadowMap> RenderingSettings::ShadowMaps;
Ref<Light> RenderingSettings::ShadowLight;
std::optional<float> RenderingSettings::FlatGroundHeight;
Listeners<Ref<Camera>> RenderingSettings::BeforeCameraDraws;
bool RenderingSettings::HasFog = false;
Colour RenderingSettings::Fog{0.6f, 0.7f, 0.8f, 1}, RenderingSettings::SkyAmbient{0.7f, 0.78f, 0.9f, 1},
    RenderingSettings::GroundAmbient{0.42f, 0.45f, 0.34f, 1};
float RenderingSettings::FogStart = 80, RenderingSettings::FogEnd = 500, RenderingSettings::AmbientIntensity = 1,
      RenderingSettings::FineShadowDistance = 25, RenderingSettings::MaxShadowDistance = 90,
      RenderingSettings::FloodlitAreaRadius = 0, RenderingSettings::FloodlightHeight = 40;
namespace {
int GraphicsQuality = 3;
std::map<std::string, Material::Value, std::less<>> GlobalShaderValues;
} // namespace
void RenderingSettings::SetQuality(int level) {
    const int before = Quality();
    GraphicsQuality = std::clamp(level, 0, 5);
    if (Quality() != before) ShaderFile::DeleteProgramsOfAllShaders(); // shaders are compiled for one quality level
}
int RenderingSettings::Quality() {
    return Application::Arguments().GraphicsTier >= 0 ? std::min(Application::Arguments().GraphicsTier, 5) : GraphicsQuality;
}
void RenderingSettings::CompileShaders(std::initializer_list<const char*> shaders) {
    for (const char* name : shaders)
        if (const ShaderFile* file = Graphics::HasContext() ? ShaderFile::Find(name) : nullptr) file->ProgramFor(Plain);
}
void RenderingSettings::SetGlobalShaderValue(std::string_view property, Material::Value value) {
    GlobalShaderValues.insert_or_assign(std::string(property), std::move(value));
}
const Material::Value* RenderingSettings::FindGlobalShaderValue(std::string_view property) {
    const auto found = GlobalShaderValues.find(property);
    return found == GlobalShaderValues.end() ? nullptr : &found->second;
}

namespace {
void FollowVirtualCamera() {
    static Ref<VirtualCamera> before;
    static Quat turn;
    static Vec3 stood;
    constexpr float jump = 3; // metres between two frames: a longer move is a cut, after which the camera does not turn smoothly
    const Ref<Camera> camera = Camera::Main();
    const auto driver = camera ? camera->Object().Get<CameraDriver>() : Ref<CameraDriver>();
    if (AllEnabled<VirtualCamera>().empty() || !driver || !driver->IsActiveAndEnabled()) {
        before = {};
        return;
    }
    const Ref<VirtualCamera> wanted = AllEnabled<VirtualCamera>().back();
    const Vec3 place = wanted->Object().Position();
    const Quat aim = wanted->Target ? LookRotation(wanted->Target->Position() - place) : wanted->Object().Rotation();
    const bool isCut = before != wanted || !wanted->Target || wanted->Damping <= 0 || glm::distance(place, stood) > jump;
    // after `Damping` seconds 99 % of the turn is done
    turn = isCut ? aim : Slerp(turn, aim, 1 - std::exp(-4.6f * Time::Delta() / wanted->Damping));
    before = wanted;
    stood = place;
    camera->Object().SetPosition(place);
    camera->Object().SetRotation(turn);
    camera->FieldOfView = wanted->FieldOfView;
}

[[maybe_unused]] const bool MovesCameraInSkippedFrames = OnFramePhase(FramePhase::SkippedDraw, 0, [](float) {
    const ScopedInterpolation between;
    FollowVirtualCamera();
});
[[maybe_unused]] const bool DrawsFrames = OnFramePhase(FramePhase::Draw, 0, [](float seconds) {
    const ScopedInterpolation between;
    if (seconds > 0) FollowVirtualCamera();
    if (Graphics::SkipUnchangedFrame(Window::Size())) return;
    Graphics::DrawScene(Window::Size());
    if (!Window::ShouldDrawEveryFrame()) return;
    Graphics::DrawInterface(Window::Size());
    Window::Present();
});

// Reads only the size of the image. Its pixels are decoded when they are first needed, because many images are never shown.
std::shared_ptr<void> ReadTexture(const std::string& file) {
    int width = 0, height = 0, channels = 0;
    if (!stbi_info(file.c_str(), &width, &height, &channels)) {
        Log::Write(LogLevel::Error, file + ": " + stbi_failure_reason());
        return nullptr;
    }
    return Texture::PaintedOnDemand(width, height, [file, size = static_cast<size_t>(width) * static_cast<size_t>(height) * 4] {
        int columns = 0, rows = 0, parts = 0;
        stbi_set_flip_vertically_on_load(true);
        const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> pixels(stbi_load(file.c_str(), &columns, &rows, &parts, 4),
                                                                          &stbi_image_free);
        if (!pixels) Log::Write(LogLevel::Error, file + ": " + stbi_failure_reason());
        return pixels ? Texture::Bytes(pixels.get(), pixels.get() + size) : Texture::Bytes(size, 0);
    });
}
[[maybe_unused]] const bool RegistersTextureReader = Assets::AddReader(typeid(Texture), ".png .jpg", ReadTexture);
[[maybe_unused]] const bool RegistersSpriteReader =
    Assets::AddReader(typeid(Sprite), ".png .jpg", [](const std::string& file) -> std::shared_ptr<void> {
        const auto texture = std::static_pointer_cast<Texture>(ReadTexture(file));
        if (!texture) return nullptr;
        return std::make_shared<Sprite>(
            Sprite{texture, {0, 0, static_cast<float>(texture->Width), static_cast<float>(texture->Height)}});
    });

struct MaterialFile { // such as materials/grass.xml: <Material Shader="Grass"> <Colour Key="_Color">#3f7d2a</Colour> ...
    std::string Shader = "Lit";
    int Order = 0;
    std::map<std::string, float> Numbers;
    std::map<std::string, Colour> Colours;
    std::map<std::string, std::string> Textures;
};
} // namespace
DESCRIBE(MaterialFile, Shader, Order, Numbers, Colours, Textures)

namespace {
[[maybe_unused]] const bool RegistersMaterialReader =
    Assets::AddReader(typeid(Material), ".xml", [](const std::string& path) -> std::shared_ptr<void> {
        const auto text = Assets::ReadFile(path);
        MaterialFile file;
        std::string error;
        if (!text || !ReadXml(*text, file, &error)) {
            Log::Write(LogLevel::Error, path + ": " + error);
            return nullptr;
        }
        auto material = std::make_shared<Material>(file.Shader);
        material->DrawOrder = file.Order;
        for (const auto& [name, value] : file.Numbers) material->Set(name, value);
        for (const auto& [name, value] : file.Colours) material->Set(name, value);
        for (const auto& [name, value] : file.Textures) material->Set(name, std::shared_ptr<const Texture>(Load<Texture>(value)));
        return material;
    });
} // namespace

DESCRIBE(Camera, FieldOfView, Near, Far, Order, Viewport, Shows, ShowsSky, Background)
DESCRIBE(CameraDriver)
DESCRIBE(VirtualCamera, FieldOfView, Damping, Target)
DESCRIBE(Light, Tint, Intensity, Bounce, CastsShadows)
DESCRIBE(Renderer, Shape, Materials, Joints, CastsShadows)
DESCRIBE(Trail, Seconds, Width, Tint)
DESCRIBE(Line, Points, Width, From, To)
DESCRIBE(Particles, Duration, Rate, Lifetime, Speed, Size, Growth, Spread, Pull, Drag, From, To, StartsByItself, Loops, Burst)
