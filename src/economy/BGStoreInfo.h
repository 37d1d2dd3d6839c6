#pragma once

struct Sprite;

struct BGStoreInfo { // a track of menu music as the store offers it
    std::string m_TrackName, m_StoreItemID;
    std::shared_ptr<const Sprite> m_MainSprite;
    bool m_IsFreeOnStore = false; // playable without owning the item
};
