#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class Sprite;
class WorldCityInfo;

/**
 * What the popups of a wild monster and of a boss share: its picture, name and drops, and one button. It
 * keeps what it needs of the tile, whose record may go while it is open.
 */
class MonsterCard : public PopupBaseView, public LayoutOwner
{
public:
    /** The monster's large picture. */
    static std::string bustOf(const std::string& monsterId);
    /** One of the lines that the tables have about it; without any the label stays as it is. */
    static void showRandomLine(CCLabelQJ* label, const std::string& monsterId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

protected:
    bool load(const char* layout, const WorldCityInfo& tile);
    int getLevel() const;
    /** Where that picture stands well. */
    virtual Point getBustOffset(const std::string& frame) const = 0;
    virtual void onAttackButton(RefObject* sender, unsigned event) = 0;

    std::string m_monsterId;
    int m_targetIndex = 0; // the main tile
    int m_serverId = 0;
    Bound<Button> m_btn;
    Bound<CCLabelQJ> m_descriptionText;
    Bound<CCLabelQJ> m_dropText;

private:
    void showBust();
    void showDrops();
    void showDrop(int slot, Sprite* icon, const std::string& name);
    void onGroundTouched(Touch* touch);

    static constexpr int slotCount = 4;
    Bound<CCLabelQJ> m_text;
    Bound<CCLabelQJ> m_nameAndLvText;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_itemText[slotCount];
    Bound<Node> m_itemPicNode[slotCount];
    Bound<Node> m_itemTouchNode[slotCount];
};
