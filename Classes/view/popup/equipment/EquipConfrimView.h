/*
 * Declares the confirmation popup for putting a piece on or taking it off, and the line it uses
 * for each property. The popup holds only the uuid of its piece, as what is worn comes from a
 * global, and the lines keep no data beyond their two labels.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class EquipmentInfo;
class NineSprite;

/** Asks before a piece is worn or taken off, and tells what that changes. The site's view is below it. */
class EquipConfrimView : public PopupBaseView, public LayoutOwner, public TapBegunBeside
{
public:
    static EquipConfrimView* create(const std::string& uuid);
    void setData(const std::string& uuid);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& uuid);
    /* Compares with the global at the moment of the call, so the answer can change while the popup
       is open. */
    bool isWorn() const;
    void addLine(const std::string& property, const std::string& change, bool isGain);
    /* The sign goes in front of each value, and isGain decides the colour. */
    void listProperties(const EquipmentInfo& piece, const std::string& sign, bool isGain);
    void listChanges(const EquipmentInfo& worn, const EquipmentInfo& piece);
    void onOKClick(RefObject* sender, unsigned event);

    std::string m_uuid;
    Bound<Button> m_okBtn;
    Bound<Node> m_mainNode, m_touchNode, m_infoList, m_picNode;
    Bound<NineSprite> m_bg;
    Bound<CCLabelQJ> m_nameLabel, m_lvLabel, m_msgLabel;
};

/** A property, and what becomes of it. */
class EquipMsgCell : public Node, public LayoutOwner
{
public:
    /** A loss is red. */
    static EquipMsgCell* create(const std::string& property, const std::string& change, bool isGain);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& property, const std::string& change, bool isGain);

    Bound<CCLabelQJ> m_msg1Label, m_msg2Label;
};
