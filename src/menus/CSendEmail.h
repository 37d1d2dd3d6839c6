// The ways out of the game: documents, the support mailbox, and a mail composer that a resource sets up.
#pragma once
#include "foundation/CObjectBehaviour.h"

namespace Links { // settings of the release
constexpr const char *Terms = "https://cricket.invalid/terms", *MoreTerms = "https://cricket.invalid/supplemental-terms",
                     *Privacy = "https://cricket.invalid/privacy", *MorePrivacy = "https://cricket.invalid/privacy-addendum",
                     *Support = "support@cricket.invalid", *RewardsStore = "https://rewards.cricket.invalid/";
constexpr const char* Domain = "cricket.invalid"; // the game's own and its partners' pages
bool IsOwn(std::string_view address);
void OpenOwn(const std::string& address); // from a document that was published outside: nothing else opens
std::string MailTo(const std::string& address, const std::string& subject, const std::string& body);
} // namespace Links

namespace SupportMail {
// The player's text, or a form for it, and what support needs to know of the device.
std::string Body(const std::string& text = "Please type your message here\nMessage: ");
std::string Address(const std::string& body = Body());
} // namespace SupportMail

class CSendEmail : public CObjectBehaviour {
public:
    static Ref<CSendEmail> m_SendMail;
    static Ref<CSendEmail> pSendMailInstance();
    std::string m_EmailAddress, m_EmailSubject, m_EmailBody;
    void LoadEmailDetails(const std::string& file);
    void SendMail();
};
