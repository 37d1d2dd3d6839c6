#pragma once

// From the toss page to those who act the toss out in the stadium.
struct GameEvents {
    static Listeners<> onUserTossEvent, onUserBattingEvent, onUserNotBattingEvent, OnUserSkipsStadiumCutsceneEvent;
    static void UserTossEvent() { onUserTossEvent(); }
    static void UserBattingEvent() { onUserBattingEvent(); } // the user's side bats first
    static void UserNotBattingEvent() { onUserNotBattingEvent(); }
    static void UserSkipsStadiumCutsceneEvent() { OnUserSkipsStadiumCutsceneEvent(); }
};
