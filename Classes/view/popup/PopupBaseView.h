#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "view/popup/hud/HudModes.h"

#include <functional>
#include <optional>
#include <string>

class CCModelLayerColor;
class Touch;

/**
 * Base of every popup. It dims what lies behind and takes the touches that reach it. Subclasses call `init()`
 * first in their own, then load their layout; `PopupViewController` shows and closes them.
 */
class PopupBaseView : public CCAniNode
{
public:
    /** The latest popup's id is sent with this when it is destroyed. */
    static constexpr const char* closeEvent = "msg_popup_close_event";

    static PopupBaseView* create();
    PopupBaseView();
    ~PopupBaseView() override;
    bool init() override;
    void onEnter() override;
    /** What close buttons do. A panel that had made room for this one comes back. */
    void closeSelf();
    /** What the back key does. With other popups open it closes only this one. */
    virtual void pressBack();
    /** What the arrow in the title bar does. */
    virtual void pressReturn();
    /** The text of the title bar above full-screen panels. Said in `init`, it shows with the popup. */
    void setTitleName(const std::string& title, int style = 0);
    /** Once more, when another popup may have changed it. */
    void showTitle() const;
    /** What the tutorial points at under that name; null when the popup has no such node, or not now. */
    virtual Node* getGuideNode(const std::string& /*name*/) { return nullptr; }

    // What is special about a popup
    /** A tap may cost something, or close a list of rewards: it takes none in its first half second. */
    virtual bool needsReading() const { return false; }
    /**
     * A tap costs gold, resources or many items at once, without a question: the second half of a double tap
     * does nothing when the first has opened this popup or laid it bare.
     */
    virtual bool paysAtOnce() const { return false; }
    /** True when it stays, to ask the player before it closes. */
    virtual bool staysToAsk() { return false; }
    /** Of the popups that wait for an empty screen it is the next. */
    virtual bool comesFirst() const { return false; }
    /** Its keyboard lifts the scene; the back key first lowers that. */
    virtual bool liftsScene() const { return false; }
    /** Its dimmed ground begins at its own lower edge, not at the window's. */
    virtual bool keepsGround() const { return false; }
    virtual HudModes hudModes() const { return {}; }

    // The dimmed ground
    /** Called when a touch that landed outside the popup's own buttons ends. */
    void setModelLayerTouchCallback(const std::function<void(Touch*)>& callback);
    void setModelLayerDisplay(bool visible);
    void setModelLayerOpacity(int opacity);
    void setModelLayerColor(const Color3B& color);
    void setModelLayerTouchPriority(int priority);
    void setModelLayerPosition(const Point& position);
    void setModelLayerContentSize(const Size& size);
    void removeModelLayer();

    // Sizes that follow the window
    float getBGHeight() const;
    /** Below the top bar. */
    float getNewBGHeight() const;
    /** How much higher the window is than the layouts are drawn for. */
    float getExtendHeight() const;
    float getTopBarHei() const;
    float getTopBarHei2() const;
    void changeBGHeight(Node* node) const;
    /** Like `changeBGHeight`, but tells by how many whole points the node grew, for a list on it to follow.
     */
    float stretchBG(Node* node) const;
    void changeNewBGHeight(Node* node) const;
    void changeBGMaxHeight(Node* node) const;
    /** Large tablets only: the popup is laid out for their own resolution. Call it after `init()`. */
    void setIsHDPanel(bool hd);
    void setHDPanelFlag(bool hd) { setIsHDPanel(hd); }
    bool getIsHDPanel() const { return m_isHDPanel; }

    // Opening and leaving, run by the popup stack
    virtual void addToLayer(int x, int y);
    /** False while the popup zooms in. */
    virtual bool isAniComplete();
    /** Called once when the popup has opened; at once when it is open already. */
    void setAniCompleteCallback(const std::function<void()>& callback);
    virtual bool adjustPadScreen();
    virtual void doWhenClose() {}
    void setUseAnimation(bool use) { m_useAnimation = use; }
    void setOpenAnimation(bool slides) { m_openAnimation = slides; }
    bool getOpenAnimation() const { return m_openAnimation; }
    void removeFromLayer(bool cleanup, bool isNewMailListPopup);
    virtual void onRemoveAnimationPlayBack(bool cleanup);
    void onRemoveAniCallBack();
    void setReturnPlayAnim();
    void playReturnFinish();

    // What the popup stack and others note on a popup
    virtual bool getInFlag() { return m_inFlag; }
    virtual void setInFlag(bool inView) { m_inFlag = inView; }
    virtual int getViewID() { return m_viewID; }
    virtual void setViewID(int id) { m_viewID = id; }
    virtual int getCloseId() { return m_closeId; }
    virtual void setCloseId(int id) { m_closeId = id; }
    virtual bool getIsSystemMail() { return m_isSystemMail; }
    virtual void setIsSystemMail(bool isSystemMail) { m_isSystemMail = isSystemMail; }

protected:
    CCModelLayerColor* modelLayer() const { return m_modelLayer; }

private:
    void setAniFlag();

    bool m_inFlag = false; // a full-screen panel
    bool m_useAnimation = false;
    bool m_openAnimation = false;
    bool m_isHDPanel = false;
    CCSafeObject<CCModelLayerColor> m_modelLayer;
    int m_viewID = 0;
    int m_closeId = 0;
    bool m_isSystemMail = false;
    bool m_aniComplete = false;
    int m_openCentreX = 0;
    int m_openCentreY = 0;
    int m_modelLayerOpacity = 0;
    std::optional<std::pair<std::string, int>> m_title; // with its style
    Point m_savedAnchorPoint;
    std::function<void()> m_aniCompleteCallback;
};
