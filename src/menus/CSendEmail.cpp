/*
 * Builds mail links and hands links to the operating system. Links::MailTo is the common path:
 * SupportMail fills it with a report on device and account, and CSendEmail with an address and
 * subject read from a JSON resource. Web addresses take a separate path, on which the host is
 * compared with OwnWebsiteDomain before anything is opened.
 */
#include "menus/CSendEmail.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/QualityLevel.h"

namespace {
std::string PercentEncode(const std::string& text) { // also escapes spaces, because not every mail program reads "+" as a space
    static constexpr const char* digits = "0123456789ABCDEF";
    std::string out;
    for (const char letter : text) {
        // A plain char may be negative, which std::isalnum does not accept and which would give a
        // wrong index into the digits. Each byte is escaped by itself: a space (0x20) becomes %20,
        // and a two-byte UTF-8 letter such as C3 A9 becomes %C3%A9.
        const auto byte = static_cast<unsigned char>(letter);
        if (std::isalnum(byte) || std::strchr("-_.!*()", letter))
            out += letter;
        else
            out += {'%', digits[byte >> 4], digits[byte & 15]};
    }
    return out;
}
} // namespace

bool Links::IsOnOwnDomain(std::string_view address) {
    constexpr std::string_view web = "https://";
    if (!address.starts_with(web)) return false;
    address.remove_prefix(web.size());
    // Without a path, query or fragment, the rest of the address is the host. A port stays part of
    // it, so an address with a port is refused.
    const auto host = address.substr(0, address.find_first_of("/?#"));
    // The added dot admits subdomains but not a longer name that merely ends in the same letters.
    // Case matters in both comparisons.
    return host == OwnWebsiteDomain || host.ends_with(std::string(".") + OwnWebsiteDomain);
}
void Links::OpenIfOnOwnDomain(const std::string& address) {
    if (IsOnOwnDomain(address)) return Application::OpenLink(address);
    DebugUtils::Error("This address is not opened: " + address);
}
// Subject and body are escaped because a raw "&" or "#" would cut them short. The address is
// inserted as it is.
std::string Links::MailTo(const std::string& address, const std::string& subject, const std::string& body) {
    return "mailto:" + address + "?subject=" + PercentEncode(subject) + "&body=" + PercentEncode(body);
}

std::string SupportMail::Body(const std::string& text) {
    // Any other value, and a missing one, is reported as a guest login.
    const bool isPlatform = Preferences::Get("LOGIN_TYPE", "") == "GPG_LOGIN";
    const std::string device = CUtilities::GetUdid(); // a public id, not the secret one with which the device signs in
    return text +
           "\n\n\n\n\n\n\n________\n\nPlease Do Not Modify Below Information\n\nApp "
           "Version: " +
           Application::Version() + "\n\nLogin Type: " + (isPlatform ? "Google Play Games" : "Guest") +
           "\n\nDevice ID: " + device + "\n\nPlayer ID: " + Preferences::Get("PLAYER_ID", "") + "\n\nAndroid ID: " + device +
           "\n\nPlatform: " + Device::System() + "\n\nDevice Name: " + Device::Name() + "\n\nDevice Model: " + Device::Name() +
           "\n\nOS Version: " + Device::System() +
           "\n\nGraphic Setting: " + NameOf(static_cast<eQuality>(RenderingSettings::Quality())) + "\n\n________";
}
std::string SupportMail::MailToLink(const std::string& body) {
    return Links::MailTo(Links::Support, Application::ProductName() + " - Customer Support Ticket.", body);
}

Ref<CSendEmail> CSendEmail::m_SendMail;
// The object is created on first use and survives scene changes, so later calls get the same
// component with the details it has loaded.
Ref<CSendEmail> CSendEmail::pSendMailInstance() {
    if (!m_SendMail) {
        const auto object = SceneObject::Create("Mail");
        object->KeepAcrossScenes();
        m_SendMail = object->Add<CSendEmail>();
    }
    return m_SendMail;
}
void CSendEmail::LoadEmailDetails(const std::string& file) {
    const std::string path = "JSONResources/" + file;
    // The path has no extension, as either .json or .txt will do. Looking for the file first means
    // that Load runs only for a file that was found.
    const auto text = Assets::FindFile("resources/" + path, ".json .txt") ? Load<std::string>(path) : nullptr;
    if (!text) return DebugUtils::Log("********** Email JSON file not loaded from resources");
    // Each entry overwrites the one before, so the last entry decides. The body is not read here
    // and keeps its value.
    for (const JSON& mail : JSON(*text)["Content"].Elements()) {
        m_EmailAddress = mail["EmailAddress"].AsString();
        m_EmailSubject = mail["EmailSubject"].AsString();
        DebugUtils::Log("a_EmailData[EmailAddress] : " + m_EmailAddress);
        DebugUtils::Log("a_EmailData[EmailSubject] : " + m_EmailSubject);
    }
}
// The fields are used as they are, so LoadEmailDetails or the caller has to fill them first.
void CSendEmail::SendMail() { Application::OpenLink(Links::MailTo(m_EmailAddress, m_EmailSubject, m_EmailBody)); }

DESCRIBE(CSendEmail, m_EmailAddress, m_EmailSubject, m_EmailBody)
