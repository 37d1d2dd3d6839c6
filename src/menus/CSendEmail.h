// Links that open outside the game: documents, the support team's mailbox, and e-mails that are defined in a resource file.
#pragma once
#include "foundation/CObjectBehaviour.h"

namespace Links { // addresses that are set for each release
constexpr const char *Terms = "https://cricket.invalid/terms", *SupplementalTerms = "https://cricket.invalid/supplemental-terms",
                     *Privacy = "https://cricket.invalid/privacy", *PrivacyAddendum = "https://cricket.invalid/privacy-addendum",
                     *Support = "support@cricket.invalid", *RewardsStore = "https://rewards.cricket.invalid/";
constexpr const char* OwnWebsiteDomain = "cricket.invalid"; // the domain of the game's and its partners' pages
bool IsOnOwnDomain(std::string_view address);
void OpenIfOnOwnDomain(
    const std::string& address); // for addresses from downloaded documents: opens only pages of `OwnWebsiteDomain`
std::string MailTo(const std::string& address, const std::string& subject, const std::string& body);
} // namespace Links

namespace SupportMail {
// The user's text, or a placeholder for it, followed by facts on device and account for the support team.
std::string Body(const std::string& text = "Please type your message here\nMessage: ");
std::string MailToLink(const std::string& body = Body());
} // namespace SupportMail

class CSendEmail : public CObjectBehaviour {
public:
    static Ref<CSendEmail> m_SendMail;
    static Ref<CSendEmail> pSendMailInstance();
    std::string m_EmailAddress, m_EmailSubject, m_EmailBody;
    void LoadEmailDetails(const std::string& file);
    void SendMail();
};
