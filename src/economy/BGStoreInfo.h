#pragma once

struct Sprite;

struct BGStoreInfo { // a track of the menu music, as the store offers it
    std::string m_TrackName, m_StoreItemID;
    std::shared_ptr<const Sprite> m_MainSprite;
    bool m_IsFreeOnStore = false; // whether users who have not bought the track may play it
};
