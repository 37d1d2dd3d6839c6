#pragma once
#include "flow/CGameState.h"

class CUIPage;

struct CNameYourTeamLogoData {
    int m_LogoId;
    std::string m_LogoName;
};

// A new user chooses a name and a logo for the team. Hints of the first run explain the page.
class CNameYourTeamState : public CGameState {
public:
    enum class EnumTeamLogos {
        GenericLogo_1,
        GenericLogo_2,
        GenericLogo_3,
        GenericLogo_4,
        GenericLogo_5,
        GenericLogo_6,
        GenericLogo_7,
        GenericLogo_8,
        GenericLogo_9,
        GenericLogo_10,
        GenericLogo_11,
        GenericLogo_12,
        GenericLogo_13,
        GenericLogo_14,
        GenericLogo_15
    };
    void Initialize() override;
    void OnPageCreated(const CUIPage& page);
    void OnNextButtonClicked(int logoId);
};
