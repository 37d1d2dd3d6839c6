// Levels of detail for distant meshes, and culling of instances.
#include <bit>
#include <numeric>

#include "platform/application/Window.h"
#include "platform/rendering/FrameState.h"
#include "platform/rendering/Rendering.h"

namespace {
// metres: at each level of detail, vertices within a cell of this size are merged
constexpr std::array<float, 4> DetailCellSizes{0.012f, 0.025f, 0.05f, 0.1f};
constexpr int InstanceClustersPerSide = 4; // instances are grouped in a grid of so many cells each way

// Vertex clustering: returns, for each vertex, the one that replaces it in a coarser mesh. Vertices in the same grid cell get
// the same replacement if they are connected and have the same colour. Separate surfaces are not merged, because each has its
// own part of the texture. Where they meet, all of them choose a vertex that they share, so that no gap opens.
std::vector<uint32_t> FindReplacementVertices(const Mesh& mesh, float cell) {
    using Key = std::array<int, 4>;
    struct Hash {
        size_t operator()(const Key& key) const {
            uint64_t hash = 0; // not `size_t`, which has only 32 bits on some platforms
            for (const int part : key) hash = (hash ^ static_cast<uint64_t>(part)) * 0x9e3779b97f4a7c15u;
            return static_cast<size_t>(hash ^ hash >> 32);
        }
    };
    struct Best {
        uint32_t Vertex = 0;
        float Distance = 1e9f;
        void Offer(uint32_t corner, float way) {
            if (way < Distance) *this = {corner, way};
        }
    };
    const auto count = static_cast<uint32_t>(mesh.Points.size());
    std::unordered_map<Key, int, Hash> sharers;
    const auto exactly = [&](uint32_t i) {
        return Key{std::bit_cast<int>(mesh.Points[i].x), std::bit_cast<int>(mesh.Points[i].y),
                   std::bit_cast<int>(mesh.Points[i].z), 0};
    };
    for (uint32_t i = 0; i < count; ++i) ++sharers[exactly(i)];

    std::vector<Key> keys(count);
    std::unordered_map<Key, Best, Hash> places;
    for (uint32_t i = 0; i < count; ++i) {
        const Vec3 at = mesh.Points[i] / cell, corner = glm::floor(at);
        keys[i] = {static_cast<int>(corner.x), static_cast<int>(corner.y), static_cast<int>(corner.z), 0};
        places[keys[i]].Offer(i, glm::distance(at, corner + 0.5f) - 2 * static_cast<float>(sharers[exactly(i)]));
    }
    // Each cell prefers the vertex that most surfaces share. `ways`: metres from each vertex to the preferred one of its cell.
    std::vector<float> ways(count);
    for (uint32_t i = 0; i < count; ++i) {
        ways[i] = glm::distance(mesh.Points[i], mesh.Points[places[keys[i]].Vertex]);
        for (size_t k = 0; i < mesh.Colours.size() && k < 3; ++k) keys[i][3] = keys[i][3] << 2 | mesh.Colours[i][k] >> 6;
    }
    std::vector<uint32_t> next(count); // union-find: all connected vertices of a grid cell lead to the same one
    std::iota(next.begin(), next.end(), 0u);
    const auto first = [&](uint32_t i) {
        while (next[i] != i) i = next[i] = next[next[i]];
        return i;
    };
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3)
        for (size_t k = 0; k < 3; ++k) {
            const uint32_t a = mesh.Indices[i + k], b = mesh.Indices[i + (k + 1) % 3];
            if (keys[a] == keys[b]) next[first(a)] = first(b);
        }
    std::vector<Best> nearest(count);
    for (uint32_t i = 0; i < count; ++i) nearest[first(i)].Offer(i, ways[i]);
    std::vector<uint32_t> merged(count);
    for (uint32_t i = 0; i < count; ++i) merged[i] = nearest[first(i)].Vertex;
    return merged;
}
} // namespace

void Graphics::BuildDetailLevels(const Mesh& mesh) {
    std::vector<uint32_t> starts{0};
    starts.insert(starts.end(), mesh.LaterSubmeshStarts.begin(), mesh.LaterSubmeshStarts.end());
    starts.push_back(static_cast<uint32_t>(mesh.Indices.size()));
    mesh.DetailLevels = {{0, starts}};
    mesh.DetailIndices.clear();
    // only character models need levels of detail: they have thousands of vertices, the ground and buildings have few
    if (mesh.InverseBindMatrices.empty()) return;
    for (const float cell : DetailCellSizes) {
        const auto merged = FindReplacementVertices(mesh, cell);
        Mesh::DetailLevel level{cell, {}};
        for (size_t part = 0; part + 1 < starts.size(); ++part) {
            level.SubmeshStarts.push_back(static_cast<uint32_t>(mesh.Indices.size() + mesh.DetailIndices.size()));
            for (uint32_t i = starts[part]; i + 2 < starts[part + 1]; i += 3) {
                const uint32_t a = merged[mesh.Indices[i]], b = merged[mesh.Indices[i + 1]], c = merged[mesh.Indices[i + 2]];
                if (a != b && b != c && c != a) mesh.DetailIndices.insert(mesh.DetailIndices.end(), {a, b, c});
            }
        }
        level.SubmeshStarts.push_back(static_cast<uint32_t>(mesh.Indices.size() + mesh.DetailIndices.size()));
        mesh.DetailLevels.push_back(std::move(level));
    }
}

const std::vector<uint32_t>& Graphics::SubmeshStartsAtDetail(const Mesh& mesh, float pixelSize) {
    if (mesh.DetailLevels.empty()) BuildDetailLevels(mesh);
    size_t level = 0;
    while (level + 1 < mesh.DetailLevels.size() && mesh.DetailLevels[level + 1].MinMetresPerPixel <= pixelSize) ++level;
    return mesh.DetailLevels[level].SubmeshStarts;
}

float Graphics::PixelSizeAtOneMetre(const Camera& camera) {
    const float height = camera.Target ? static_cast<float>(camera.Target->Height) : Window::Size().y;
    return 2 / (camera.Projection()[1][1] * std::max(height * RenderScaleOf(camera) * camera.Viewport.Height, 1.0f));
}

// Groups instances that stand close together, so that they are culled together.
void Graphics::GroupInstancesIntoClusters(const Mesh& mesh, MeshInstances& copies) {
    const auto count = static_cast<uint32_t>(copies.InstanceTransforms.size());
    copies.HasInstanceClusters = true;
    copies.AreInstancesUploaded = false;
    copies.Clusters.clear();
    copies.InstanceUploadOrder.resize(count);
    for (uint32_t i = 0; i < count; ++i) copies.InstanceUploadOrder[i] = i;
    Vec3 least(1e9f), most(-1e9f);
    for (const Mat4& place : copies.InstanceTransforms) {
        least = glm::min(least, Vec3(place[3]));
        most = glm::max(most, Vec3(place[3]));
    }
    const bool areSplit = copies.VisibleInstanceCount < 0 && count > 4 * InstanceClustersPerSide;
    const auto clumpOf = [&](uint32_t copy) {
        const Vec3 share = (Vec3(copies.InstanceTransforms[copy][3]) - least) / glm::max(most - least, Vec3(0.001f)) *
                           (InstanceClustersPerSide - 0.001f);
        return areSplit ? static_cast<int>(share.x) * InstanceClustersPerSide + static_cast<int>(share.z) : 0;
    };
    std::stable_sort(copies.InstanceUploadOrder.begin(), copies.InstanceUploadOrder.end(),
                     [&](uint32_t a, uint32_t b) { return clumpOf(a) < clumpOf(b); });
    const Bounds extent = mesh.Extent();
    for (uint32_t first = 0; first < count;) {
        uint32_t end = first;
        Vec3 low(1e9f), high(-1e9f);
        for (; end < count && clumpOf(copies.InstanceUploadOrder[end]) == clumpOf(copies.InstanceUploadOrder[first]); ++end) {
            Vec3 centre, half;
            TransformBounds(extent, copies.InstanceTransforms[copies.InstanceUploadOrder[end]], centre, half);
            low = glm::min(low, centre - half);
            high = glm::max(high, centre + half);
        }
        copies.Clusters.push_back({{(low + high) * 0.5f, high - low}, first, end - first});
        first = end;
    }
}
