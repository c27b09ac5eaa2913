#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Layer.h"

class CCScrollLayer;
class ValueArray;

class CCScrollLayerDelegate
{
public:
    virtual ~CCScrollLayerDelegate() = default;
    virtual void scrollLayerDidBeginSliding(CCScrollLayer* /*layer*/) {}
    virtual void scrollLayerDidMoveToPage(CCScrollLayer* /*layer*/, int /*page*/) {}
};

/** Pages side by side, of which a swipe brings the next one. Small dots tell which one it is. */
class CCScrollLayer : public Layer
{
public:
    /**
     * `pages` holds layers; they are copied from it, and the array stays the caller's. Null without an array.
     * Neighbours overlap by the offset.
     */
    static CCScrollLayer* nodeWithLayers(ValueArray* pages, float widthOffset);
    virtual bool initWithLayers(ValueArray* pages, float widthOffset);

    /** Glides there, then tells the delegate. */
    void moveToPage(int page);
    /** At once, without telling. */
    void selectPage(int page);
    void addPage(Layer* page);
    void addPage(Layer* page, int at);
    void removePage(Layer* page);
    void removePageWithNumber(int page);
    int getTotalScreens() const;
    Point positionForPageWithNumber(int page) const;
    /** The page nearest to where the layer stands; the point has no effect. */
    int pageNumberForPosition(const Point& position) const;

    virtual CCScrollLayerDelegate* getDelegate() { return m_delegate; }
    virtual void setDelegate(CCScrollLayerDelegate* delegate) { m_delegate = delegate; } // not kept alive
    virtual float getMinimumTouchLengthToSlide() { return m_lengthToSlide; }
    virtual void setMinimumTouchLengthToSlide(float length) { m_lengthToSlide = length; }
    /** From where the sliding began. */
    virtual float getMinimumTouchLengthToChangePage() { return m_lengthToChangePage; }
    virtual void setMinimumTouchLengthToChangePage(float length) { m_lengthToChangePage = length; }
    /** Whether a swipe takes the finger away from the buttons on the pages. */
    virtual bool getStealTouches() { return m_stealsTouches; }
    virtual void setStealTouches(bool steal) { m_stealsTouches = steal; }
    virtual bool getShowPagesIndicator() { return m_showsIndicator; }
    virtual void setShowPagesIndicator(bool show) { m_showsIndicator = show; }
    virtual const Point& getPagesIndicatorPosition() { return m_indicatorPosition; }
    virtual void setPagesIndicatorPosition(const Point& position) { m_indicatorPosition = position; }
    virtual int getCurrentScreen() { return m_currentScreen; }
    virtual float getPagesWidthOffset() { return m_widthOffset; }
    virtual void setPagesWidthOffset(float offset) { m_widthOffset = offset; }
    /** How far the first and last page can be pulled; 0 not at all, the window's width as far as the finger.
     */
    virtual float getMarginOffset() { return m_marginOffset; }
    virtual void setMarginOffset(float offset) { m_marginOffset = offset; }
    virtual ValueArray* getPages() { return m_pages; }
    /** Of the dots, with components from 0 to 255. */
    virtual const Color4F& getColorHighLight() { return m_highlightColor; }
    virtual void setColorHighLight(const Color4F& color) { m_highlightColor = color; }
    virtual const Color4F& getColorNormal() { return m_normalColor; }
    virtual void setColorNormal(const Color4F& color) { m_normalColor = color; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;
    void onExit() override;
    void visit() override;

private:
    void updatePages();
    float pitch() const;
    bool isPage(int page) const { return page >= 0 && page < getTotalScreens(); }
    void didMoveToPage();
    void claimTouch(Touch* touch);
    /** Everybody else who followed the touch hears that it was cancelled. */
    void cancelAndStoleTouch(Touch* touch, TouchEvent* event);
    void drawIndicator();

    CCScrollLayerDelegate* m_delegate = nullptr;
    float m_lengthToSlide = 30;
    float m_lengthToChangePage = 50;
    bool m_stealsTouches = true;
    bool m_showsIndicator = true;
    Point m_indicatorPosition;
    int m_currentScreen = 0;
    float m_widthOffset = 0;
    float m_marginOffset = 0;
    CCSafeObject<ValueArray> m_pages;
    Color4F m_highlightColor{255, 255, 255, 255};
    Color4F m_normalColor{150, 150, 150, 255};
    float m_swipeStart = 0;
    bool m_sliding = false;
    bool m_stealing = false;
    const Touch* m_scrollTouch = nullptr; // only compared
};
