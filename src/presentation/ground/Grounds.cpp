#include "presentation/ground/Grounds.h"
#include "data/CGameSettings_Match.h"
#include "foundation/CUtilities_Text.h"
#include "platform/assets/Assets.h"
#include "platform/assets/Folders.h"
#include "platform/rendering/Rendering.h"
#include "presentation/ground/GroundPlan.h"

std::shared_ptr<const Sprite> GroundPlan::Picture(const std::string& day) const {
    return Load<Sprite>("Pictures/" + CUtilities::ToLower(Key) + "_" + day);
}

const std::vector<std::shared_ptr<const GroundPlan>>& Grounds::All() {
    static const auto all = [] {
        std::vector<std::shared_ptr<const GroundPlan>> grounds;
        for (const std::string& file : Assets::FileNamesWithoutExtension("grounds"))
            // an invalid file loads as a plan without a key
            if (auto plan = Load<GroundPlan>("grounds/" + file); plan && !plan->Key.empty()) grounds.push_back(std::move(plan));
        std::ranges::stable_sort(grounds, {}, [](const auto& plan) { return plan->Place; });
        return grounds;
    }();
    return all;
}
std::shared_ptr<const GroundPlan> Grounds::FindByScene(CGameSettings_EGameScenes scene) {
    const auto& all = All();
    const auto ground = std::ranges::find_if(all, [scene](const auto& plan) { return plan->Scene == scene; });
    return ground == all.end() ? nullptr : *ground;
}
std::shared_ptr<const GroundPlan> Grounds::Chosen() { return FindByScene(CGameSettings::m_SelectedStadiumScene); }
Grounds::StadiumEntranceRotation Grounds::RotationFromUsualEntrance() { return {Chosen() ? Chosen()->Gate : 0}; }
Vec3 Grounds::StadiumEntranceRotation::RotatePosition(Vec3 place) const { return FromEuler({0, Degrees, 0}) * place; }
