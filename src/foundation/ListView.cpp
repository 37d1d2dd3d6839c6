/*
 * Names the fields of the list and its row for DESCRIBE.
 */
#include "foundation/ListView.h"
#include "platform/core/Describe.h"

using tAvmo::Foundation::UI::ListView;
using tAvmo::Foundation::UI::ListViewRow;
DESCRIBE(ListViewRow, m_Text, m_Toggle)
DESCRIBE(ListView, m_ContentRoot, m_RowView, m_PoolInitCount)
