#include "fielding/FieldEditorWidgets.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFielder.h"
#include "fielding/CFielderSetting.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"

using MatchPages::Show, MatchPages::WriteText;
using Sector = ECustomFieldingSectors;

void CCustomizableFielder::Setup(CFielderSetting_EFieldingPositionName place, Ref<CFielder> fielder, int rank) {
    m_FieldingPositionName = place;
    m_FielderObj = fielder;
    m_Rank = rank;
    Object().SetLocalScale(Vec3(fielder ? 1 : 0.65f)); // smaller, because free positions lie close together
    WriteText(RankText, fielder ? std::to_string(rank) : "");
    Highlight(false);
}
void CCustomizableFielder::Highlight(bool isChosen) {
    if (m_FielderDotImage) m_FielderDotImage->Tint = !m_FielderObj ? m_Free : isChosen ? m_Chosen : m_Plain;
}

void CRankedFielderStrip::SetupFielder(Ref<CFielder> fielder, int a_Rank) {
    m_Fielder = fielder;
    rank = static_cast<int16_t>(a_Rank);
    WriteText(rankText, a_Rank);
    WriteText(ratingText, fielder->m_OverAllFieldingAttribute);
    WriteText(nameText, fielder->QBPlayer()->m_strPlayerDisplayName);
    Highlight(false);
}
void CRankedFielderStrip::Highlight(bool isOn) { Show(highlight, isOn); }

void CustomFieldingTutorialHandOscillation::Start() {
    m_OriginalPosition = Object().Get<Rectangle>()->Place;
    m_PositionUpdate = {m_Mirror ? -m_Speed : m_Speed, m_Speed};
}
void CustomFieldingTutorialHandOscillation::Update() {
    Vec2& place = Object().Get<Rectangle>()->Place;
    const float from = m_OriginalPosition.x - (m_Speed > 0 ? 0 : m_Limit), x = place.x;
    if (x < from || x > from + m_Limit) m_PositionUpdate = -m_PositionUpdate;
    place += m_PositionUpdate;
}

void CCustomFieldProjectionUI::Awake() {
    for (const auto& sector : sectorButtons) sector->btn->Clicked.Add(this, [this, sector] { OnSectorClicked(sector); });
}
Sector CCustomFieldProjectionUI::GetFlippeddSector(Sector sector) {
    switch (sector) {
    case Sector::SectorB: return Sector::SectorA;
    case Sector::SectorC: return Sector::SectorD;
    case Sector::SectorD: return Sector::SectorC;
    default: return sector == Sector::SectorA ? Sector::SectorB : Sector::SectorA;
    }
}
void CCustomFieldProjectionUI::SectorSelection(Sector sector, bool isLeftHanded) {
    if (isLeftHanded) sector = GetFlippeddSector(sector);
    const auto found = std::ranges::find(sectorButtons, sector, [](const auto& button) { return button->sectorName; });
    if (found != sectorButtons.end()) OnSectorClicked(*found);
}
void CCustomFieldProjectionUI::OnSectorClicked(Ref<CustomFieldingSector> sector) {
    if (sector == selectedSector) return;
    selectedSector = sector;
    for (const auto& button : sectorButtons) Show(button->m_Selected, button == sector);
    ZoomFieldMapTo(minifieldProjectionSO.GetSectorTransitionVector(sector->sectorName), sizeOnZoom);
}
void CCustomFieldProjectionUI::ShowWholeGround() {
    selectedSector = {};
    for (const auto& button : sectorButtons) Show(button->m_Selected, false);
    ZoomFieldMapTo(minifieldProjectionSO.Reset, 1);
}
void CCustomFieldProjectionUI::GenerateAvailableSlotsOnMiniFieldSectors(const CCustomFieldingPage::Dots& free,
                                                                        const CCustomFieldingPage::Dots& fielders) {
    if (!m_MiniPitchGround || !groundUI || !fielderDot) return;
    const Ref<SceneObject> ground(&m_MiniPitchGround->Object());
    MatchPages::RemoveRows(ground);
    const float scale = m_MiniPitchGround->Extent().x / groundUI->Extent().x;
    for (const auto* dots : {&free, &fielders})
        for (const auto& dot : *dots) {
            const auto small = Instantiate(*fielderDot, ground);
            small->Get<Rectangle>()->Place = dot->Object().Get<Rectangle>()->Place * scale;
            small->Get<Picture>()->Tint = dot->m_FielderDotImage->Tint;
        }
}
void CCustomFieldProjectionUI::ZoomFieldMapTo(Vec2 place, float size) {
    ZoomTween.Cancel();
    if (!groundUI) return;
    const auto put = [ground = groundUI](Vec3 now) {
        if (!ground) return;
        ground->Place = Vec2(now);
        ground->Object().SetLocalScale(Vec3(now.z));
    };
    const Vec3 from(groundUI->Place, groundUI->Object().LocalScale().x), to(place, size);
    const Ref<SceneObject> ground(&groundUI->Object());
    if (!ground->IsActiveInScene()) return put(to);
    ZoomTween = TweenValue(ground, from, to, 1, put).Eased(Ease::OutQuad).UsingClock(Clock::Real);
}

DESCRIBE(CCustomizableFielder, m_Button, m_FielderDotImage, RankText, m_Plain, m_Chosen, m_Free)
DESCRIBE(CRankedFielderStrip, rankText, ratingText, nameText, highlight, btnClick)
DESCRIBE(CustomFieldingTutorialHandOscillation, m_Speed, m_Limit, m_Mirror)
DESCRIBE(CustomFieldingSector, sectorName, btn, m_Selected)
DESCRIBE(CCustomFieldProjectionUI, sectorButtons, groundUI, m_MiniPitchGround, fielderDot, minifieldProjectionSO, sizeOnZoom)
