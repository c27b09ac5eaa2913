/*
 * Compares one node's name with a chain of names, of which the first match wins: isFor sets
 * m_bound, and whatever follows in the chain does nothing.
 */
#include "Ext/Bindings.h"

MemberBindings& MemberBindings::asNamed(std::string_view names, std::initializer_list<NodeMember> members)
{
    size_t end = 0;
    for (const NodeMember& member : members)
    {
        // In "m_picNode, m_barNode" the first name ends at 9 and the second begins at 11. The last
        // finds no comma, and substr stops at the end of the text.
        const size_t begin = names.find_first_not_of(", ", end);
        end = names.find(',', begin);
        as(names.substr(begin, end - begin), member);
    }
    return *this;
}

MemberBindings& MemberBindings::as(std::string_view name, const NodeMember& member)
{
    // The name counts as bound even when the node is of another class.
    if (isFor(name) && !member.take(m_node))
        Log::write(LogLevel::error, "%s function:%s line:%d %s", m_place.file, "onAssignCCBMemberVariable",
                   m_place.line, m_name.data());
    return *this;
}

MemberBindings& MemberBindings::hides(std::string_view name)
{
    if (isFor(name))
        m_node->setVisible(false);
    return *this;
}

bool MemberBindings::isFor(std::string_view name)
{
    if (m_bound || name != m_name)
        return false;
    m_bound = true;
    return true;
}
