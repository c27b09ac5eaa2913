#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Log.h"
#include "engine/base/SourcePlace.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/node/Node.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

/**
 * A node that a layout names. When the layout lacks it, calls go to one that nobody sees, and the log tells:
 * the view works without it. `if (m_picNode)` still asks whether it is there.
 */
template <class T>
class Bound : public CCSafeObject<T>
{
public:
    using CCSafeObject<T>::operator=;

    T* operator->() const
    {
        T* node = *this;
        if (node)
            return node;
        LOG_ERROR("a node is missing in a layout: %s", typeid(T).name());
        return T::create();
    }
};

/**
 * Those members that the layout has, also of whole families:
 *
 *     for (Node* part : partsOf(m_titleLabel, m_bg, m_stars))
 *         part->moveBy(0, -20);
 */
template <class... Members>
std::vector<Node*> partsOf(const Members&... members)
{
    std::vector<Node*> parts;
    const auto add = [&parts](Node* part)
    {
        if (part)
            parts.push_back(part);
    };
    const auto addAll = [add](const auto& member)
    {
        if constexpr (std::is_convertible_v<decltype(member), Node*>)
            add(member);
        else
            std::ranges::for_each(member, add);
    };
    (addAll(members), ...);
    return parts;
}

/** A member that keeps a node of its class: a Bound, a BoundLabel or any other CCSafeObject. */
class NodeMember
{
public:
    template <class T>
    NodeMember(CCSafeObject<T>& member) : m_member(&member), m_assign(assign<T>)
    {
    }

    /** False for a node of another class, which leaves the member empty. */
    bool take(Node* node) const { return m_assign(m_member, node); }

private:
    template <class T>
    static bool assign(void* member, Node* node)
    {
        T* taken = dynamic_cast<T*>(node);
        *static_cast<CCSafeObject<T>*>(member) = taken;
        return taken;
    }

    void* m_member;
    bool (*m_assign)(void* member, Node* node);
};

/** Members that a layout calls by their own names. */
#define MEMBERS(...) asNamed(#__VA_ARGS__, {__VA_ARGS__})

/**
 * Binds a layout's named nodes to members, in its own words:
 *
 *     return bindMembers(this, target, name, node)
 *         .MEMBERS(m_picNode, m_nameLabel, m_barNode)
 *         .as("m_btn", m_upgradeBtn)
 *         .hides("m_shareBtn");
 *
 * True for a name of the list. A node of another class leaves its member empty and writes one line to the
 * log.
 */
class MemberBindings
{
public:
    MemberBindings(bool mine, const char* name, Node* node, const SourcePlace& place)
        : m_name(mine ? name : ""), m_node(node), m_place(place)
    {
    }

    /** What MEMBERS(m_picNode, m_nameLabel) writes out: "m_picNode, m_nameLabel", and the two. */
    MemberBindings& asNamed(std::string_view names, std::initializer_list<NodeMember> members);
    MemberBindings& as(std::string_view name, const NodeMember& member);
    /**
     * Members that a layout numbers: "m_star" are "m_star1", "m_star2" and so on; any other form is told by
     * the first, "m_btn0" or "m_icon1Node". Of records it binds one part:
     *
     *     .asFamily("m_icon1Node", m_slots, &Slot::icon)
     */
    template <class Members, class Part = std::identity>
    MemberBindings& asFamily(const std::string& first, Members&& members, Part part = {})
    {
        const size_t at = std::min(first.find_first_of("0123456789"), first.size());
        const size_t tail = std::min(first.find_first_not_of("0123456789", at), first.size());
        int number = at == first.size() ? 1 : std::atoi(&first[at]);
        for (auto& member : members)
            as(first.substr(0, at) + std::to_string(number++) + first.substr(tail),
               std::invoke(part, member));
        return *this;
    }

    /** What a layout may have, and the view never shows. */
    MemberBindings& hides(std::string_view name);

    operator bool() const { return m_bound; }

private:
    /** Once only. */
    bool isFor(std::string_view name);

    std::string_view m_name;
    Node* m_node;
    SourcePlace m_place;
    bool m_bound = false;
};

template <class Owner>
MemberBindings bindMembers(Owner* owner, RefObject* target, const char* name, Node* node,
                           const SourcePlace& place = SourcePlace::current())
{
    return {target == static_cast<RefObject*>(owner), name, node, place};
}

/**
 * Answers a layout's handler names with member functions:
 *
 *     return bindHandlers<ControlHandler>(this, target, name)
 *         .does("onClickUpBtn", &UpgradeView::onClickUpBtn);
 */
template <class HandlerType>
class HandlerBindings
{
public:
    explicit HandlerBindings(const char* name) : m_name(name) {}

    HandlerBindings& does(const char* name, HandlerType handler)
    {
        if (m_name && !m_handler && std::strcmp(m_name, name) == 0)
            m_handler = handler;
        return *this;
    }

    operator HandlerType() const { return m_handler; }

private:
    const char* m_name;
    HandlerType m_handler;
};

template <class HandlerType, class Owner>
HandlerBindings<HandlerType> bindHandlers(Owner* owner, RefObject* target, const char* name)
{
    return HandlerBindings<HandlerType>(target == static_cast<RefObject*>(owner) ? name : nullptr);
}
