#pragma once

class Label;

// Shows the game's own documents. Their texts lie in assets/documents/, named as the last part of their address.
class DocumentReader : public Behaviour {
public:
    Ref<Label> m_Title, m_Text;

    static void Open(const std::string& address); // what the game has not itself opens outside
    void Close();

private:
    bool IsClosed = false; // the key that leads back reaches it twice where a page has a header
    void Show(const std::string& document);
};
