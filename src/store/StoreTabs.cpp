/*
 * Fills the store's tabs from the catalogue entries and handles music previews and the selection
 * of bundles. Each SetPanel picks the entries that belong to its tab, creates or reuses tiles, and
 * saves a number of items in the preferences. The coin, stadium and music tabs find existing tiles
 * by their product id and refresh them, while the cash tab is filled once. An empty catalogue
 * leaves the saved numbers untouched, so SetPanel can be called again after loading. MusicPanel
 * also shares the sound output with the menu's music, which it stops and later restarts.
 */
#include "store/StoreTabs.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Preferences.h"
#include "match_screens/MatchPages.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "presentation/CBackgroundMusic.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "store/CNewStorePanel.h"
#include "store/CoinCashContent.h"
#include "store/StoreGoods.h"
#include "store/StorePurchase.h"
#include <sstream>

namespace {
// Reads one word of a name as a number: 5000 for "Purse of 5000 coins" and index 2.
int ParseNumberAtWord(const std::string& name, int index) {
    // The index starts at 0. Words are split at each single space, so a double space yields an
    // empty word and shifts the rest. Too few words, or a word that does not start with a number,
    // give 0.
    std::istringstream words(name);
    std::string word;
    for (int i = 0; i <= index; ++i)
        if (!std::getline(words, word, ' ')) return 0;
    return std::atoi(word.c_str());
}
// `price` names the field to sort by, so coins can be ordered by cash price and cash by real
// price. The result points into `entries` and is valid only as long as that vector is unchanged.
// The stable sort keeps catalogue order among equal prices.
std::vector<const StoreEntry*> FindEntriesSortedByPrice(const std::vector<StoreEntry>& entries, CatalogItemType type,
                                                        bool isProduct, float CStoreItem::* price) {
    std::vector<const StoreEntry*> chosen;
    for (const StoreEntry& entry : entries)
        if (entry.ItemType == type && entry.IsForRealMoney == isProduct) chosen.push_back(&entry);
    std::ranges::stable_sort(chosen, {}, [price](const StoreEntry* entry) { return entry->*price; });
    return chosen;
}
// A missing container counts as filled, which makes CashPanel::SetPanel return instead of adding
// tiles to nothing.
bool HasTiles(const Ref<SceneObject>& container) { return !container || !container->Children().empty(); }
} // namespace

void CoinsPanel::SetPanel(const std::vector<StoreEntry>& entries) {
    if (!m_UpperContentTransform) return;
    const auto tiles = Object().InChildren<CoinCashContent>();
    int count = 0;
    const bool hasVideos = Service<Adverts>().IsReady(Advert::Rewarded);
    // The free tile is hidden first and shown again only if the catalogue has a free pack and an
    // advert is ready, so a refresh also removes an offer that has lapsed.
    if (m_FreeCoinsContent) m_FreeCoinsContent->Object().SetActive(false);
    const auto packs = FindEntriesSortedByPrice(entries, m_ProductClass, false, &CStoreItem::CashPrice);
    if (packs.empty()) return; // the catalogue has not been loaded yet
    for (const StoreEntry* entry : packs) {
        const int amount = ParseNumberAtWord(entry->Name, 2);
        auto tile = m_FreeCoinsContent;
        if (entry->IsFreeWithAds) {
            if (!tile || !hasVideos) continue;
            tile->Object().SetActive(true);
        } else {
            const auto known = std::ranges::find(tiles, entry->ItemId, &CoinCashContent::m_ItemID);
            // The count rises for reused tiles too, so positions stay the same on a refresh. Paid
            // packs 0, 1 and 2 belong to the upper row and later ones to the lower; the free pack
            // takes no position.
            const auto& row = count++ < 3 ? m_UpperContentTransform : m_LowerContentTransform;
            tile = known == tiles.end() ? AddTile(row)->Get<CoinCashContent>() : *known;
        }
        tile->SetContent(entry->ItemId, amount, static_cast<int>(entry->ExtraReward), static_cast<int>(entry->CashPrice),
                         entry->CashCurrencyType, entry->CoinCurrencyType, entry->IsFreeWithAds);
    }
    // The free pack is not in `count`: six paid packs save 7.
    Preferences::Set("CoinsItemsAmount", count + 1);
}

void CashPanel::SetPanel(const std::vector<StoreEntry>& entries) {
    // Existing tiles in the upper row mean the tab is already filled. Without this check a second
    // call would add every ordinary pack again.
    if (HasTiles(m_UpperContentContentTransform)) return;
    int count = 0;
    const auto packs = FindEntriesSortedByPrice(entries, m_ProductClass, true, &CStoreItem::RealMoneyPrice);
    if (packs.empty()) return;
    for (const StoreEntry* entry : packs) {
        auto tile = m_MostPopularContent;
        // The most popular pack goes into the tile that the layout provides. If the layout has
        // none, the pack gets an ordinary tile and is not marked as popular.
        if (!entry->IsMostPopular || !tile) {
            // `count` is raised only after the tile exists, so the first three ordinary packs fill
            // the upper row, and a tile that could not be made takes no place.
            tile = AddTile(count <= 2 ? m_UpperContentContentTransform : m_LowerContentContentTransform)->Get<CoinCashContent>();
            if (!tile) continue;
            ++count;
        }
        tile->SetContent(entry->ItemId, ParseNumberAtWord(entry->Name, 1), static_cast<int>(entry->ExtraReward),
                         static_cast<int>(entry->RealMoneyPrice), entry->RealCurrencyType, entry->CashCurrencyType,
                         tile == m_MostPopularContent);
    }
    Preferences::Set("CashItemsAmount", count + 1);
}

void StadiumSubPanel::SetPanel(const std::vector<StoreEntry>& entries) {
    const auto page = Object().InParents<CNewStorePanel>();
    if (!page || !m_ContentParentTransform) return;
    auto tiles = m_ContentParentTransform->InChildren<StadiumContent>();
    int count = 0;
    // The page's own list sets the order, titles and pictures; the catalogue decides which of
    // these stadiums are on sale. A stadium without an entry gets no tile.
    for (const StoreItemStadium& stadium : page->iapData.StadiumList) {
        if (stadium.isFree || stadium.isComingSoon) continue;
        const StoreEntry* entry = FindEntry(entries, stadium.id);
        if (!entry) continue;
        const auto known = std::ranges::find(tiles, stadium.id, [](const auto& tile) { return tile->m_ProductID; });
        const auto tile = known == tiles.end() ? AddTile(m_ContentParentTransform)->Get<StadiumContent>() : *known;
        tile->SetContent(*entry, stadium.title, stadium.infoText, stadium.mainSprite, CGameSettings::IsStadiumBought(stadium.id),
                         stadium.isComingSoon);
        ++count;
    }
    if (!entries.empty()) Preferences::Set("StadiumItemsAmount", count);
}

void MusicPanel::SetPanel(const std::vector<StoreEntry>& entries) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds || !m_ContentParent || entries.empty()) return;
    auto tiles = m_ContentParent->InChildren<BackgroundMusicContent>();
    int count = 0;
    for (const auto& track : sounds->m_BackgroundMusics) {
        const BGStoreInfo& info = track->m_StoreInfo;
        const StoreEntry* entry = FindEntry(entries, info.m_StoreItemID);
        // A track that is free needs no catalogue entry. It is then passed on as unlocked below,
        // and it is left out of the count: two sold tracks and one free one make three tiles but
        // save 2.
        if (!entry && !info.m_IsFreeOnStore) continue;
        const auto known = std::ranges::find(tiles, info.m_StoreItemID, [](const auto& tile) { return tile->m_ProductID; });
        const auto tile = known == tiles.end() ? AddTile(m_ContentParent)->Get<BackgroundMusicContent>() : *known;
        const Ref<MusicPanel> self(this);
        tile->SetContent(entry, info.m_StoreItemID, info.m_TrackName, info.m_MainSprite,
                         !entry || CGameSettings::GetBGMusicUnlockState(info.m_StoreItemID), track->m_clip,
                         [self](std::shared_ptr<const AudioClip> clip) {
                             if (self) self->PlayPreview(std::move(clip));
                         });
        if (entry) ++count;
    }
    Preferences::Set("BGMusicItemsAmount", count);
}
void MusicPanel::PlayPreview(std::shared_ptr<const AudioClip> clip) {
    // When music may not play, a preview can only replace one that is already sounding.
    if (!m_AudioSource || (!CGameSettings::m_CanPlayMusic() && !m_AudioSource->IsPlaying())) return;
    // The timer of the previous preview has to go. Otherwise a track started 20 seconds after
    // another would be cut off after 10 seconds.
    CancelInvoke(&MusicPanel::StopPreviewAfterComplete);
    // Changing from one preview to the next must not stop the menu's music again, so the flag
    // records that it has been stopped.
    if (!std::exchange(HasPausedMenuMusic, true)) MenuSounds::StopMusic();
    m_AudioSource->Sound = std::move(clip);
    m_AudioSource->Play();
    Invoke(&MusicPanel::StopPreviewAfterComplete, 30);
}
// Serves both the timer and OnDisable. It cancels the timer in case the tab closes early, and
// restarts the menu's music only if a preview had stopped it, so closing the tab without a preview
// has no effect on that music.
void MusicPanel::StopPreviewAfterComplete() {
    CancelInvoke(&MusicPanel::StopPreviewAfterComplete);
    StopAllPreview();
    if (std::exchange(HasPausedMenuMusic, false)) MenuSounds::PlayMusic();
}
// Silences the preview only; the timer and the menu's music are left to StopPreviewAfterComplete.
void MusicPanel::StopAllPreview() {
    if (m_AudioSource) m_AudioSource->Stop();
}
void MusicPanel::OnDisable() { StopPreviewAfterComplete(); }

// One list shared by all bundle tiles: a tile announces itself here, and the panel hears it
// without the tile knowing the panel.
Listeners<Ref<BundleContent>> BundleContent::Selected;
void BundlesPanel::OnEnable() {
    for (const auto& tile : Contents) tile->IsSelected(false);
    BundleSelectionListenerId = BundleContent::Selected.Add(this, [this](Ref<BundleContent> tile) { ContentSelected(tile); });
}
// The listener captures the panel, so it is registered only while the panel is enabled.
void BundlesPanel::OnDisable() { BundleContent::Selected.Remove(BundleSelectionListenerId); }
void BundlesPanel::ContentSelected(Ref<BundleContent> selected) {
    for (const auto& tile : Contents) tile->IsSelected(tile == selected);
}
void BundleContent::SetBundleContent(std::string header, int cash, int coins, int price) {
    MatchPages::WriteText(m_Header, header);
    MatchPages::WriteText(m_CashAmountText, cash);
    MatchPages::WriteText(m_CoinAmountText, coins);
    MatchPages::WriteText(m_PriceText, price);
}
void BundleContent::OnBundleSelected() { Selected(this); }
// Sets the state rather than asking for it. A tile that is not selected shrinks to 0.9 and its buy
// button stops working, so a bundle must be selected before it can be bought.
void BundleContent::IsSelected(bool isSelected) {
    Object().SetLocalScale(isSelected ? Vec3(1) : Vec3(0.9f, 0.9f, 1));
    if (m_BuyButton) m_BuyButton->IsUsable = isSelected;
}

DESCRIBE(CoinsPanel, m_UpperContentTransform, m_LowerContentTransform, m_FreeCoinsContent)
DESCRIBE(CashPanel, m_UpperContentContentTransform, m_LowerContentContentTransform, m_MostPopularContent)
DESCRIBE(StadiumSubPanel, m_ContentParentTransform)
DESCRIBE(MusicPanel, m_ContentParent, m_AudioSource)
DESCRIBE(BundlesPanel, Contents)
DESCRIBE(BundleContent, m_Header, m_CashAmountText, m_CoinAmountText, m_PriceText, m_BuyButton)
DESCRIBE_ACTIONS(BundleContent, OnBundleSelected)
