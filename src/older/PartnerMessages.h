// What the partner's rewards service reads and writes.
#pragma once

struct PromoGameData { // a player wants to redeem a code
    std::string gamerId, eventName;
};
struct CErrorPromoCode { // why he does not get what it is for; some refusals still pay a little
    int code = 0;
    std::string msg;
    int value = 0;
};
