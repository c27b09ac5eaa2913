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
#include <string>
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

/**
 * Binds a layout's named nodes to members, in its own words:
 *
 *     return bindMembers(this, target, name, node)
 *         .as("m_picNode", m_picNode)
 *         .as("m_nameLabel", m_nameLabel)
 *         .hides("m_shareBtn");
 *
 * True for a name of the list. A node of another class leaves its member empty and writes one line to the
 * log.
 */
class MemberBindings
{
public:
    MemberBindings(bool mine, const char* name, Node* node, const SourcePlace& place)
        : m_name(mine ? name : nullptr), m_node(node), m_place(place)
    {
    }

    template <class T>
    MemberBindings& as(const char* name, CCSafeObject<T>& member)
    {
        return bind<T>(name, member);
    }
    template <class T>
    MemberBindings& as(const char* name, T*& member)
    {
        return bind<T>(name, member);
    }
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
            as((first.substr(0, at) + std::to_string(number++) + first.substr(tail)).c_str(),
               std::invoke(part, member));
        return *this;
    }

    /** What a layout may have, and the view never shows. */
    MemberBindings& hides(const char* name)
    {
        if (isFor(name))
            m_node->setVisible(false);
        return *this;
    }

    operator bool() const { return m_bound; }

private:
    /** Once only. */
    bool isFor(const char* name)
    {
        if (m_bound || !m_name || std::strcmp(m_name, name) != 0)
            return false;
        m_bound = true;
        return true;
    }

    template <class T, class Member>
    MemberBindings& bind(const char* name, Member& member)
    {
        if (!isFor(name))
            return *this;
        T* node = dynamic_cast<T*>(m_node);
        member = node;
        if (!node)
            Log::write(LogLevel::error, "%s function:%s line:%d %s", m_place.file,
                       "onAssignCCBMemberVariable", m_place.line, name);
        return *this;
    }

    const char* m_name;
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
