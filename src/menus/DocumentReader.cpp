#include "menus/DocumentReader.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

void DocumentReader::Open(const std::string& address) {
    const std::string name = address.substr(address.rfind('/') + 1);
    const auto document = Assets::ReadFile(Assets::AssetFolder() + "/documents/" + name + ".txt");
    if (!document) return Application::OpenLink(address);
    if (const auto open = FindFirstInScenes<DocumentReader>()) Destroy(&open->Object());
    const auto reader = Instantiate(*Load<SceneObject>("templates/Document"));
    reader->Name = "Reader";
    reader->Get<DocumentReader>()->Show(*document);
}
void DocumentReader::Show(const std::string& document) { // the document's first line is its title
    const size_t end = std::min(document.find('\n'), document.size());
    m_Title->Text = document.substr(0, end);
    m_Text->Text = document.substr(std::min(document.find_first_not_of('\n', end), document.size()));
    const auto box = m_Text->Object().Get<Rectangle>();
    box->Size.y = m_Text->HeightAtWidth(std::max(1.0f, box->Extent().x));
}
void DocumentReader::Close() {
    if (std::exchange(IsDocumentClosed, true)) return;
    MenuSounds::PlayClick();
    Destroy(&Object());
}

DESCRIBE(DocumentReader, m_Title, m_Text)
DESCRIBE_ACTIONS(DocumentReader, Close)
