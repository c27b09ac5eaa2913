#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Layer.h"

#include <string>

class CCClipNode;
class CCLabelQJ;
class HttpClient;
class HttpResponse;
class JsonItem;
class Sprite;

/**
 * The first scene, shown again after each log-out. It waits for the store's own log-in and the player's
 * consent, chooses the game server, logs in, waits for the log-in data and enters the game.
 */
class LoadingScene : public Layer
{
public:
    static LoadingScene* create();
    ~LoadingScene() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

    // The way to the server. Each step calls the next by itself, some after a notice or a reply.
    /** Again every half second while it waits for the player. */
    void selectLogin(float seconds);
    static bool waitingForLogin();
    static bool showServiceTerms();
    void sendCmdGetServerList(RefObject* object);
    void resendGetServerList(float seconds);
    void onGetServerList(HttpClient* client, HttpResponse* response);
    void doLogin(RefObject* object);
    void sendCmdLogin();
    void onRelogin(RefObject* object);

    // What may go wrong on it
    /** The log-in takes long: asks whether the server is in trouble. */
    void onLoginTimeout(float seconds);
    void onGetServerStatus(HttpClient* client, HttpResponse* response);
    void onConnectionLost(RefObject* result);
    void onEnterFrame(RefObject* object);
    void show45SecondAlert(float seconds);
    static constexpr int alertTag = 5003; // of its dialog, whose "Yes" tries again
    /** Gives up the connection and begins anew. */
    void retry();

    // From the log-in to the game
    void doResourceUpdate(RefObject* object);
    void doLoginInit(float seconds);
    void doLoginInitError(RefObject* object);
    /** The log-in data are there: is this version of the app good enough? */
    void stepLoading(RefObject* object);
    void goOnWhenAsked(float unused);
    void offerUpdate();
    void forceUpdate();
    void gotoMainScene(float seconds);

    // What is shown
    void setLoadingTips();
    void showLoading();
    void loadingAni(float seconds);
    static bool isChina();
    void onGoToHelpShift(RefObject* object);

private:
    static constexpr float alertDelay = 45; // seconds

    void addVersion();
    void addBackground();
    void addFaqLink();
    void addBar();
    void addTips();
    void addChinaNotice();
    void showProgress(float share, const std::string& text);
    void retryServerList();
    static void saveServer(const JsonItem* reply);

    float m_lift = 0;       // of all that belongs to the bar
    int m_countdown = 80;   // to 0 as the bar fills
    bool m_waiting = false; // for the player, before a server is chosen
    int m_listRequests = 0;
    Size m_barSize;
    CCSafeObject<CCClipNode> m_progress;
    CCSafeObject<CCClipNode> m_shine;
    CCSafeObject<Node> m_sparks;
    CCSafeObject<CCLabelQJ> m_percent;
    CCSafeObject<CCLabelQJ> m_tips;
    CCSafeObject<CCLabelQJ> m_faqLink;
    CCSafeObject<Sprite> m_faqLine;
    CCSafeObject<Node> m_faqArea;
};
