#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/equipment/PieceLook.h"
#include "view/shapes/WaitSign.h"

#include <set>
#include <string>
#include <vector>

class Button;
class CCClipNode;
class ListView;

/** A site of the lord: what he wears there, and what he could wear. */
class EquipNewUseView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The modes are those of the rows. */
    static EquipNewUseView* create(int site, int mode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

    int m_site = 0;

private:
    virtual bool init(int site, int mode);
    void addGround();
    void stretch();
    void refresh();
    void generateData();
    void showWorn();
    void rebuild();

    // The list
    bool isOpen(const std::string& uuid) const { return m_openUuids.contains(uuid); }
    void toggle(const std::string& uuid);
    void onOpenUpdate(RefObject* uuid);
    void onPlayDropTable();
    void onDropEnd();
    void onDelayTfunc(float seconds);

    // Taking off and putting on
    void onTakeOffClick(RefObject* sender, unsigned event);
    void onPlayPutOnEquip(RefObject* wish);
    void onPostPutOn();
    void onPlayParticle();
    void onCloseView(RefObject* object);
    void onDataRenewed(RefObject* object);
    void onDelayWearfunc(float seconds);
    void onGetShowPowerMsg(RefObject* change);
    void showPowerEffect(RefObject* change);
    void onShowWateInterface(RefObject* object);

    int m_openMode = 0;
    WaitSign m_waitInterface;
    CCSafeObject<CCClipNode> m_clipNode;
    CCSafeObject<ListView> m_tabView;
    std::vector<std::string> m_data; // uuids; the last row has none
    std::set<std::string> m_openUuids;
    std::string m_putOnUuid;

    Bound<Node> m_bgNode, m_middleNode, m_middle1Node, m_middle2Node, m_equipNode, m_infoList, m_iconNode,
        m_particle, m_msgNode, m_aniNode, m_playNode, m_shadeNode;
    Bound<Button> m_takeOffBtn;
    Bound<CCLabelQJ> m_nameLabel, m_lvLabel, m_msgLabel, m_noEquipLabel;
    PropertyLabels m_prarLabels, m_numLabels;
};
