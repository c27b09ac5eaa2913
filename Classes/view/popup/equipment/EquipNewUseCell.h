#pragma once

#include "engine/base/WeakNode.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/equipment/PieceLook.h"

#include <string>

class Button;

// What the screens of a site share.
extern int g_equipSite;
extern bool g_equipReady;         // rows and buttons take touches
extern std::string g_onEquipUuid; // what is worn there, or ""

/** A piece that could be worn at the site, or the last row, which leads to where more can be had. */
class EquipNewUseCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    // Notices
    static constexpr const char* tapped = "msg.click.cell.view"; // the uuid
    static constexpr const char* wanted =
        "msg.play.equip.put"; // texts: "ptx" and "pty" on the screen, "uuid"

    static constexpr int toWear = 0;   // the mode
    static constexpr int toGoBack = 1; // the forge has sent the player to take the piece off

    /** Without a uuid it is the last row. Takes only touches in the list node. */
    static EquipNewUseCell* create(const std::string& uuid, Node* parentNode, bool isOpen, int mode);
    void setData(const std::string& uuid, Node* parentNode, bool isOpen, int mode);
    static Size getSize(bool isOpen);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& uuid, Node* parentNode, bool isOpen, int mode);
    void showPiece();
    void showDetails();
    void onPutOnClick(RefObject* sender, unsigned event);
    void onGoToClick(RefObject* sender, unsigned event);
    void openSource();
    void onHavestEquip();

    std::string m_uuid;
    int m_openMode = toWear;
    int m_qid = 0;
    WeakNode m_parentNode;

    Bound<Button> m_putOnBtn, m_gotoBtn;
    Bound<Node> m_picNode, m_particle, m_touchNode, m_mainNode, m_msgNode, m_bottomNode, m_equipNode,
        m_gotoNode;
    Bound<CCLabelQJ> m_nameLabel, m_lvLabel, m_msgLabel, m_cannotEquipLabel, m_desLabel, m_gotoLabel;
    PropertyLabels m_prarLabels, m_numLabels;
};
