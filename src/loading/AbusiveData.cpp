/*
 * Loads the list of words that are refused as names and compares a name with it; the version from
 * VersionData is used to load the list and then to tell whether it is up to date.
 */
#include "loading/AbusiveData.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

AbusiveData::AbusiveData() {
    m_masterType = EMasterType::Abusive;
    m_iVersion = 1;
}
// The delegated constructor sets the table's type first; its version 1 is then replaced by the
// document's "ver".
AbusiveData::AbusiveData(const JSON& document) : AbusiveData() {
    m_iVersion = ReadInteger(document, "ver");
    std::string words = document["abuse"].ToString();
    std::erase(words, '"');
    // Splits at the commas: "a,b" gives "a" and "b". Because of the <=, the text after the last
    // comma is also an entry, even if it is empty.
    for (size_t from = 0; from <= words.size();) {
        const size_t end = std::min(words.find(',', from), words.size());
        m_strAbusiveDataArray.push_back(words.substr(from, end - from));
        from = end + 1;
    }
    DebugUtils::Log("AbusiveDataArray count: " + std::to_string(m_strAbusiveDataArray.size()));
}
void AbusiveData::LoadData() {
    Load<AbusiveData>(Shared(), VersionData::Instance().m_iAbusiveDataVersion, ConstructorMethod_JSON);
}
void AbusiveData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<AbusiveData>(a_StrData, Shared(), ConstructorMethod_JSON);
}
void AbusiveData::PostLoadData() {
    UpdateAllUpToDateFlag(VersionData::Instance().m_iAbusiveDataVersion, Instance().m_iVersion);
    MasterBase::PostLoadData();
}
bool AbusiveData::IsAbusive(std::string_view name) const {
    const std::string lower = CUtilities::ToLower(name);
    return std::ranges::any_of(m_strAbusiveDataArray,
                               [&](const std::string& word) { return CUtilities::ToLower(word) == lower; });
}

DESCRIBE(AbusiveData, m_iVersion, m_strAbusiveDataArray)
DESCRIBE(Abusive, abuse)
