#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"
#include "model/ToolInfo.h"

class ButtonLightEffect;
class CCLabelQJ;
class NineSprite;
class ParticleSystem;
class Sprite;

/** The shine round a good offer. Its place is the offer's centre. */
class MerchantShining : public Node
{
public:
    static MerchantShining* create(const Color3B& color, const Size& size);
    void setShineColor(const Color3B& color);
    void setShineAlpha(int alpha);
    /** The sparks above it. */
    void showEff2(bool show, float scale);
    /** The light that sweeps over it. */
    void startPlay(bool play);

private:
    bool init(const Color3B& color, const Size& size);

    Sprite* m_lowerSprite = nullptr; // children
    Sprite* m_upperSprite = nullptr;
    ButtonLightEffect* m_lightEffect = nullptr;
    ParticleSystem* m_particle = nullptr;
    int m_alpha = 255;
    bool m_isPlaying = true;
};

/**
 * An offer of the travelling merchant. A hold on the picture describes it, a tap on the button buys it once.
 * It turns over when it has changed.
 */
class MerchantCell : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    /** Posted by each row that stands still again. */
    static constexpr const char* turnedOver = "merchante.refresh.animation.finish";

    /** Takes only touches that begin in the list's area. */
    static MerchantCell* create(int index, Node* touchArea);
    void setData();
    void changeData() { setData(); }
    /** Shows the new offer half-way. */
    void playAnimation(bool refresh);
    void animationCallback();

    virtual int getDataIndex() { return m_dataIndex; }
    virtual void setDataIndex(int index) { m_dataIndex = index; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    /** What every kind of offer tells about itself. */
    struct Goods
    {
        std::string icon, name, description;
        int color = -1;
    };
    bool init(int index, Node* touchArea);
    Goods goodsOf(const MerchantToolInfo& offer) const;
    void showPrices();
    void showShine();

    // Describing
    void setLeft(float seconds);
    void setDesNode();
    void endHold();

    // Buying
    void onClickBuyBtn1();
    void onBuyTool1(RefObject* object);
    void onRetBuyTool();
    void onCloseConfirm();

    int m_dataIndex = 0;
    MerchantToolInfo m_info;
    MerchantToolInfo m_offered; // from the press on: another day may begin under the dialog
    int m_offeredIndex = 0;
    WeakNode m_touchNode;
    WeakNode m_tip;
    Point m_touchStartPos;
    bool m_isTouchInList = false;
    bool m_isConfirmOpen = false;
    bool m_isBought = false;
    bool m_isBuying = false;
    MerchantShining* m_shining = nullptr; // a child

    Bound<CCLabelQJ> m_nameLabel1, m_priceLabel1, m_desName, m_desLabel, m_hotpriceLabel1, m_lblSuper;
    Bound<Node> m_picNode1, m_desNode, m_costNode1, m_superNode;
    Bound<Sprite> m_picBG1;
    Bound<NineSprite> m_buyBtnSpr1, m_buyBtngraySpr1, m_hotLineSpr1;
    // Nothing changes these.
    Bound<Node> m_itemNode1, m_itemHotNode1, m_itemInfoNode, m_waitingNode;
    Bound<NineSprite> m_saleoutSpr1;
    Bound<Sprite> m_hotSpr1, m_hotgraySpr1, m_hotNumSpr1, m_hotNumgraySpr1;
    Bound<CCLabelQJ> m_hotdesText1, m_hotNum1Text;
};
