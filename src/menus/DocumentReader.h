#pragma once

class Label;

// Shows the game's legal documents. Their texts are in assets/documents/, in files named after the last part of their address.
class DocumentReader : public Behaviour {
public:
    Ref<Label> m_Title, m_Text;

    static void Open(const std::string& address); // an address whose document is not part of the game opens in the browser
    void Close();

private:
    // the back key calls `Close` twice if the page behind this one has a header
    bool IsDocumentClosed = false;
    void Show(const std::string& document);
};
