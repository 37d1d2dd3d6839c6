// Messages to and from a partner's rewards service.
#pragma once

struct PromoGameData { // a request to redeem a code
    std::string gamerId, eventName;
};
struct CErrorPromoCode { // why a code was refused; `value` is a smaller reward that some refusals still bring
    int code = 0;
    std::string msg;
    int value = 0;
};
