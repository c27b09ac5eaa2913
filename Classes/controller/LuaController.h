#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <string>

class ActivityEventObj;
class GoldExchangeItem;
class Node;
class ValueArray;
class ValueDict;
enum class FlyHintType;

/** The downloadable scripts: their pack, and what they ask of the game. */
class LuaController : public RefObject
{
public:
    static LuaController* getInstance();

    // The pack
    bool isLuaOpen();
    bool initLua();
    std::string getLuaPath();
    std::string getLuaFile();
    /** Whether the scripted panels may be built now; when not, their download has begun. */
    bool checkActLuaValid(ActivityEventObj* event);
    bool checkLuaValid(const std::string& panelName, const std::string& panelCode,
                       const std::string& packType);
    bool showNoramlIcon(const std::string& panelName);
    /** Builds the pack's panel into the node. */
    void showExchangeSale(Node* container, GoldExchangeItem* pack);
    /** Puts an offer's picture for the display into the node; the offer is the pack's field list. */
    void createExchangeIcon(Node* container, const std::string& offer);
    /** Puts an offer's banner into the node and tells where its buy button lies there. */
    Rect createExchangeAdvCell(Node* container, const std::string& offer);

    // What the pack draws for an event, once `checkActLuaValid` has said yes; null when it has none
    Node* createActivityListCellSprite(ActivityEventObj* event);
    Node* createActivityAdCell(ActivityEventObj* event);
    Node* createActivityView(ActivityEventObj* event);
    Node* createActivityRwdView(ActivityEventObj* event);
    // and its words for the event's exchange
    std::string getBuyBtnLabel(const std::string& eventId);
    std::string getCollectLabel(const std::string& eventId);
    std::string getActRefTip(const std::string& eventId);
    std::string getActTips(const std::string& eventId);

    // Requests of the scripts
    void sendCMD(const std::string& key, ValueDict* params);
    /** Keeps the reply for them. */
    void backCMD(const std::string& key, ValueDict* reply);
    ValueDict* getCMDParams(const std::string& key);

    // Gifts to others, chat notices, translation
    void initExchangeGiftInfo(ValueArray* gifts);
    void updateExchangeGiftInfo(const std::string& receiverId, const std::string& packId, double seconds);
    /** What a pack holds, as the scripts read it; "" for an unknown one. */
    std::string getComtainsStr(const std::string& packId);
    void toSelectUser(const std::string& packId, bool closeAll, int backTo);
    /** 1 opens the offer that the player came from, 2 the gold store. */
    void backToExchange(int backTo);
    /** Type 0 stands for the pack's own; the player may be told why not. */
    bool canSendExchange(const std::string& packId, const std::string& uid, const std::string& name, int type,
                         bool showMessage);
    void callPaymentToFriend(const std::string& packId, const std::string& uid, const std::string& name);
    /** Queues a player's notice, of "senderUid", "msg" and "tag". */
    void addChatNotice(ValueDict* notice);
    void clearChatNotice();
    /** Shows the next queued one. */
    void changeChatNotice(RefObject* object);
    /** Queues a notice that rolls by on top of the screen; the time in milliseconds. */
    void addSystemUpdate(double countDown, bool isLogin, const std::string& tip, FlyHintType type,
                         const std::string& icon);
    void setTranslateMark();
    /** Type 1 answers with "superManDes" and the translation. */
    void translate(const std::string& text, const std::string& language, int attempt, int type);
    /** Blanks and letters beyond ASCII as an address has them. */
    std::string encodeUrl(const std::string& text);

    // As the server announced them at log-in
    std::string m_serverVersion;
    std::string m_packCode; // the pack's MD5 digest
    int m_downloadSpace = 500;
    int m_unzipSpace = 350;
};
