/*
 * Opens the bag and works its items through touches, on top of any fixture that offers tap, touch,
 * pass, node and scene. The item id is turned into a place in the sorted bag, and the place into a
 * row and a slot of the list. Since Base is a template parameter, its members need this-> to be
 * found.
 */
#pragma once

#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ToolController.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Screen.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/StoreBagView.h"

/** Fingers on the bag that shows. */
template <class Base>
class WithBag : public Base
{
protected:
    static ToolController* tools() { return ToolController::getInstance(); }
    static int owned(int itemId) { return tools()->getToolInfoById(itemId).getCNT(); }

    /** By the list below the lord's portrait, which may still be unfolded. */
    void enterBag()
    {
        UIComponent* hud = UIComponent::getInstance();
        /* The portrait is tapped only while the list is folded, because the bag's button lies in
           that list. */
        if (!isNodeVisible(hud->m_downListBag))
            this->tap(hud, "m_playerBG");
        this->tap(hud, "m_bagBtn");
    }
    template <class T>
    T* shown() const
    {
        return findIn<T>(this->scene());
    }
    TableView* list() const { return findIn<TableView>(shown<StoreBagView>()); }
    Node* inRow(int row, const std::string& name) { return this->node(list()->cellAtIndex(row), name); }
    Node* inSlot(int place, const std::string& name)
    {
        /* A row holds four slots, and their member names count from 1: place 5 is row 1, and
           "m_picBG" becomes "m_picBG2". */
        return inRow(place / 4, name + std::to_string(place % 4 + 1));
    }
    /* The place is the number of owned items with a smaller orderNum. With owned items of order
       10, 20 and 30, the last is at place 2. Items that have run out take no place, so the result
       changes as items are used up. */
    static int placeOf(int itemId)
    {
        const int order = tools()->getToolInfoById(itemId).orderNum;
        return static_cast<int>(std::ranges::count_if(
            tools()->m_bagTools,
            [&](int id) { return owned(id) > 0 && tools()->getToolInfoById(id).orderNum < order; }));
    }
    void select(int itemId)
    {
        /* An item that is selected already is not touched again. */
        if (tools()->m_currentUseItemId != itemId)
            this->touch(inSlot(placeOf(itemId), "m_picBG"));
        EXPECT_EQ(tools()->m_currentUseItemId, itemId);
    }
    void pressUse(int itemId)
    {
        select(itemId);
        /* The button belongs to the row and not to the slot, so its name has no number. */
        this->touch(inRow(placeOf(itemId) / 4, "m_useBtn"));
        this->pass(500ms);
    }
    /** In the popup that shows. */
    template <class View>
    void touchIn(const std::string& member)
    {
        /* A failed ASSERT leaves only this function; the test itself goes on. */
        ASSERT_TRUE(shown<View>()) << member;
        this->touch(this->node(shown<View>(), member));
        this->pass(500ms);
    }
    std::string countShown(int itemId)
    {
        /* The cast is unchecked: m_numLabel has to be a CCLabelQJ. */
        return static_cast<CCLabelQJ*>(inSlot(placeOf(itemId), "m_numLabel"))->getString();
    }
};
