#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <string>
#include <vector>

class Button;
class CCClipNode;
class CCLabelQJ;
class EquipmentInfo;
class NineSprite;
class Sprite;

/** A kind of equipment that can be forged, and how far the forge is with it. Its height follows its texts. */
class EquipmentListCell : public TableViewCell, public LayoutOwner
{
public:
    static constexpr float width = 620;

    static EquipmentListCell* create(int itemId, bool inForging);
    void setData(int itemId, bool inForging);
    /** Of a row that need not be there. */
    static float heightOf(int itemId, bool inForging);

    int getItemId() const { return m_itemId; }
    Button* getForgeBtn() const { return m_forgeBtn; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

private:
    bool init(int itemId, bool inForging);
    /** Lays out the four property lines, those that are missing too, and gives the row's height. */
    template <class Place>
    static float layOut(const EquipmentInfo& info, bool inForging, const Place& place);
    void showButton(bool canForge);
    void showProgress();
    void open();
    void onForgeBtnClick(RefObject* sender, unsigned event);
    void onViewBtnClick(RefObject* sender, unsigned event);

    int m_itemId = 0;
    bool m_inForging = false;
    CCSafeObject<CCClipNode> m_progressClip;

    Bound<CCLabelQJ> m_nameLabel, m_levelLabel, m_timeText, m_noEnoughMaterialLb;
    std::vector<Bound<CCLabelQJ>> m_infoLabels{4};
    Bound<Node> m_picNode, m_mainNode, m_mainNode2, m_proNode;
    Bound<Sprite> m_topSpr, m_bottomSpr;
    Bound<NineSprite> m_bgSpr, m_bgSpr2, m_progressBG, m_progrossBar;
    Bound<Button> m_forgeBtn, m_viewBtn;
};
