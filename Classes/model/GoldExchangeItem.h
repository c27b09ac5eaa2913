#pragma once

#include <string>

class ValueDict;

/**
 * A gold pack or paid offer. The server may withdraw one at any time: who needs it for longer than a call
 * keeps its id and asks `GoldExchangeController::findPack`.
 */
class GoldExchangeItem
{
public:
    GoldExchangeItem() = default;
    explicit GoldExchangeItem(ValueDict* entry);
    /** Its fields joined by ",", for scripts. */
    std::string toString();

    std::string id;
    std::string type; // "1" gold, "2" and "3" sale packs, "5" month card
    std::string gold_doller;
    std::string dollar;
    std::string name_doller;
    std::string gift;
    std::string item; // ids and counts: "id;count|id;count"
    std::string percent;
    std::string price;
    std::string popup_image; // the skin of its offer; "hide" keeps it out of the store
    std::string name;
    std::string product_id;
    bool sales = false;
    int start = 0; // in world seconds, as `end`; 0 when unset
    int end = 0;
    int time = 0; // hours after which the countdown starts again
    bool bought = false;
    int popup = 0;
    int priceValue = 0;
    bool saleBought = false; // while its purchase is verified, and afterwards
    bool canSendMail = false;
    std::string md5;
    std::string equipment;
};
