#include "presentation/CCombineAndAtlas.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace {
std::shared_ptr<const Texture> TextureOf(const Renderer& part, std::string_view property) {
    const auto* value = part.Materials.empty() || !part.Materials[0] ? nullptr : part.Materials[0]->Find(property);
    const auto* texture = value ? std::get_if<std::shared_ptr<const Texture>>(value) : nullptr;
    return texture ? *texture : nullptr;
}
std::vector<std::shared_ptr<const Texture>> TexturesOf(const std::vector<Ref<Renderer>>& parts, std::string_view property) {
    std::vector<std::shared_ptr<const Texture>> textures;
    for (const auto& part : parts) textures.push_back(TextureOf(*part, property));
    return textures;
}
} // namespace

Vec2 TextureAtlas::ToAtlasCoordinates(const Rect& part, Vec2 point) {
    const Vec2 within = glm::clamp(Vec2(std::fmod(point.x, 1.0f), std::fmod(point.y, 1.0f)), Vec2(0), Vec2(1));
    return {part.X + within.x * part.Width, part.Y + within.y * part.Height};
}
// Packs the textures into rows, the tallest first. If they do not fit, all are reduced to a half, a quarter and so on until they
// do.
TextureAtlas TextureAtlas::Pack(const std::vector<std::shared_ptr<const Texture>>& textures, int longestSide) {
    struct Place {
        size_t Index;
        int X = 0, Y = 0, Width, Height;
    };
    for (int step = 1;; step *= 2) {
        std::vector<Place> places;
        for (size_t i = 0; i < textures.size(); ++i)
            places.push_back({i, 0, 0, textures[i] ? std::max(1, textures[i]->Width / step) : 1,
                              textures[i] ? std::max(1, textures[i]->Height / step) : 1});
        std::ranges::stable_sort(places, std::greater(), &Place::Height);
        int x = 0, y = 0, shelf = 0, width = 1;
        for (auto& place : places) {
            if (x && x + place.Width > longestSide) {
                y += shelf;
                x = shelf = 0;
            }
            place.X = x;
            place.Y = y;
            x += place.Width;
            width = std::max(width, x);
            shelf = std::max(shelf, place.Height);
        }
        const int height = std::max(1, y + shelf);
        if (std::max(width, height) > longestSide && step < longestSide) continue;
        Texture::Bytes pixels(static_cast<size_t>(width) * height * 4, 255);
        TextureAtlas atlas;
        atlas.Regions.resize(textures.size());
        for (const auto& place : places) {
            const auto& texture = textures[place.Index];
            atlas.Regions[place.Index] = {static_cast<float>(place.X) / width, static_cast<float>(place.Y) / height,
                                          static_cast<float>(place.Width) / width, static_cast<float>(place.Height) / height};
            if (!texture) continue;
            const auto& from = texture->Pixels();
            for (int row = 0; row < place.Height; ++row)
                for (int column = 0; column < place.Width; ++column)
                    std::copy_n(
                        &from[(static_cast<size_t>(row) * step * texture->Width + static_cast<size_t>(column) * step) * 4], 4,
                        &pixels[(static_cast<size_t>(place.Y + row) * width + place.X + column) * 4]);
        }
        atlas.Picture = Texture::FromBytes(width, height, pixels);
        return atlas;
    }
}

std::shared_ptr<Mesh> RendererCombiner::Merge(const std::vector<Ref<Renderer>>& parts, std::vector<Ref<SceneObject>>& joints) {
    const auto whole = std::make_shared<Mesh>();
    for (const auto& part : parts) {
        const Mesh& mesh = *part->Shape;
        const auto first = static_cast<uint32_t>(whole->Points.size());
        std::vector<uint8_t> number(part->Joints.size());
        for (size_t i = 0; i < part->Joints.size(); ++i) {
            const auto& joint = part->Joints[i];
            const Mat4 pose = i < mesh.InverseBindMatrices.size() ? mesh.InverseBindMatrices[i] : Mat4(1);
            size_t known = 0;
            while (known < joints.size() && !(joints[known] == joint && whole->InverseBindMatrices[known] == pose)) ++known;
            if (known == joints.size()) {
                joints.push_back(joint);
                whole->InverseBindMatrices.push_back(pose);
            }
            number[i] = static_cast<uint8_t>(known);
        }
        const size_t count = mesh.Points.size();
        // fills attributes that this part lacks, such as colours, with a default value
        const auto append = [&](auto& to, const auto& from, auto otherwise) {
            to.resize(first, otherwise);
            to.insert(to.end(), from.begin(), from.end());
            to.resize(first + count, otherwise);
        };
        append(whole->Points, mesh.Points, Vec3(0));
        append(whole->Normals, mesh.Normals, Vec3(0, 1, 0));
        append(whole->TextureCoordinates, mesh.TextureCoordinates, Vec2(0));
        append(whole->Colours, mesh.Colours, Mesh::FourBytes{255, 255, 255, 255});
        append(whole->JointWeights, mesh.JointWeights, Mesh::FourBytes{255, 0, 0, 0});
        append(whole->Joints, mesh.Joints, Mesh::FourBytes{});
        for (size_t i = first; i < whole->Joints.size(); ++i)
            for (auto& joint : whole->Joints[i]) joint = joint < number.size() ? number[joint] : 0;
        for (const uint32_t corner : mesh.Indices) whole->Indices.push_back(first + corner);
    }
    return whole;
}
void RendererCombiner::RemoveOriginalRenderers(const std::vector<Ref<Renderer>>& parts) const {
    if (destroy == enable) return;
    for (const auto& part : parts)
        if (destroy)
            Destroy(Ref<Behaviour>(part));
        else
            part->SetEnabled(false);
}
Renderer& RendererCombiner::AddCombinedRenderer(std::shared_ptr<Mesh> mesh, std::vector<Ref<SceneObject>> joints,
                                                std::shared_ptr<Material> material) {
    auto& renderer = *Object().Add<Renderer>();
    renderer.Shape = std::move(mesh);
    renderer.Joints = std::move(joints);
    renderer.Materials = {std::move(material)};
    return renderer;
}

void CCombineAndAtlas::OnStart() {
    CObjectBehaviour::OnStart();
    CombineSMRs(m_lstOfSkinMeshRenderer, m_strShader);
}
void CCombineAndAtlas::Combine(const std::vector<Ref<Renderer>>& parts, const std::string& shader, bool isInsideOut) {
    std::vector<Ref<SceneObject>> joints;
    const auto mesh = Merge(parts, joints);
    const auto colours = TextureAtlas::Pack(TexturesOf(parts, "_MainTex"), maxAtlasSize);
    size_t corner = 0;
    for (size_t i = 0; i < parts.size(); ++i)
        for (const size_t end = corner + parts[i]->Shape->Points.size(); corner < end; ++corner)
            mesh->TextureCoordinates[corner] =
                TextureAtlas::ToAtlasCoordinates(colours.Regions[i], mesh->TextureCoordinates[corner]);
    if (isInsideOut) {
        for (Vec3& normal : mesh->Normals) normal = -normal;
        for (size_t i = 0; i + 2 < mesh->Indices.size(); i += 3) std::swap(mesh->Indices[i], mesh->Indices[i + 1]);
    }
    const auto material = std::make_shared<Material>(shader);
    material->Set("_MainTex", std::shared_ptr<const Texture>(colours.Picture));
    if (hasNormalMaps && material->Has("_BumpMap"))
        material->Set("_BumpMap",
                      std::shared_ptr<const Texture>(TextureAtlas::Pack(TexturesOf(parts, "_BumpMap"), maxAtlasSize).Picture));
    AddCombinedRenderer(mesh, std::move(joints), material);
}
void CCombineAndAtlas::CombineSMRs(const std::vector<Ref<Renderer>>& renderers, const std::string& shader) {
    std::vector<Ref<Renderer>> parts;
    for (size_t i = 0; i < renderers.size(); ++i)
        if (renderers[i] && renderers[i]->Shape)
            parts.push_back(renderers[i]);
        else
            DebugUtils::Log(" i is null : " + std::to_string(i) + " count was : " + std::to_string(renderers.size()));
    if (parts.empty()) return;
    Combine(parts, shader, false);
    for (const auto& part : parts) part->Object().SetActive(false);
}
void CCombineAndAtlas::CombineSkinMeshRendererTypeOne(const std::vector<Ref<Renderer>>& renderers, const std::string& shader) {
    Combine(renderers, shader, inverseNormals);
    RemoveOriginalRenderers(renderers);
}
void CCombineShadowMesh::CombineSkinMeshRendererTypeOne(const std::vector<Ref<Renderer>>& renderers, const std::string& shader) {
    if (renderers.empty()) return;
    std::vector<Ref<SceneObject>> joints;
    const auto mesh = Merge(renderers, joints);
    AddCombinedRenderer(mesh, std::move(joints), std::make_shared<Material>(shader));
    RemoveOriginalRenderers(renderers);
}

DESCRIBE(CCombineAndAtlas, hasNormalMaps, inverseNormals, destroy, enable, maxAtlasSize, m_lstOfSkinMeshRenderer, m_strShader,
         m_strFolderName)
DESCRIBE(CCombineShadowMesh, destroy, enable, maxAtlasSize, m_lstOfSkinMeshRenderer, m_strShader, m_strFolderName)
