package server.handlers;

import java.util.List;
import java.util.Map;
import java.util.NavigableMap;
import java.util.TreeMap;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Json;

/** The gold store: its packs, month cards and random gift. It believes every store, but delivers an order once. */
public final class Payments extends Feature
{
    private static final int DELIVERED = 0;
    private static final int REJECTED = 1;
    private static final int DELIVERED_BEFORE = 2;
    private static final String FLASH_SALE = "6"; // a pack's "type"
    // Texts of the pay-back's mail
    private static final String PAY_BACK = "133246";
    private static final String HOW_IT_WORKS = "133249";

    private Doc randomGift = undrawn();
    private final NavigableMap<Long, Doc> drawnGifts = new TreeMap<>(); // by their time
    private int draws;
    private long flashSales; // packs a day

    @Override
    protected void register()
    {
        on("pay", params -> deliver(withReceiver(params, "signData")));
        on("pay.tstore", params -> deliver(receiptIn(params, "signdata").set("orderId", params.text("txid"))));
        on("pay.android", params -> deliver(withReceiver(params, "nonce")));
        List.of("pay.amazon", "pay.ios").forEach(key -> on(key, this::deliver));
        on("pay.action", params -> new Doc());
        on("exchange.info", params -> player().pick("exchange"));
        on("limitgift.get", params -> player().pick("cur_limitbuy_gift_num")
                                          .set("rest_time", player().number("tomorrow")));
        on("mCard.reward", this::takeDailyReward);
        onNewPlayer(() -> flashSales = player().number("cur_limitbuy_gift_num"));
        onNewDay(() -> {
            player().list("monthLyCards").forEach(card -> card.set("accepted", 0));
            player().set("cur_limitbuy_gift_num", flashSales);
        });
        tells("cur_limitbuy_gift_num", "push.limitgift");
        on("req.randgift.info", params -> randomGift);
        on("req.random.gift", params -> drawGift());
    }

    private static Doc receiptIn(Doc params, String key)
    {
        return params.text(key).startsWith("{") ? (Doc) Json.read(params.text(key)) : new Doc();
    }

    /** Only the receipt tells that the order is a gift, and for whom. */
    private static Doc withReceiver(Doc params, String receiptKey)
    {
        return params.copy().setAll(receiptIn(params, receiptKey).pick("toUID"));
    }

    private Doc deliver(Doc order)
    {
        String packId = order.text("itemId");
        Doc gift = giftPaidBy(order);
        boolean isRandom = packId.equals(gift.text("exchangeId"));
        Doc pack = isRandom ? gift : player().find("exchange", "id", packId);
        Doc result = order.pick("orderId", "itemId");
        if (deliveredOrders().contains(order.text("orderId")))
        {
            return result.set("status", DELIVERED_BEFORE);
        }
        if (pack == null)
        {
            return result.set("status", REJECTED);
        }

        deliveredOrders().add(order.text("orderId"));
        payBack(isRandom ? pack.number("send_gold") : pack.number("gold_doller"), result);
        String receiver = order.text("toUID");
        if (isRandom)
        {
            result.set("random_exchange_reward", giveRandomGift(gift));
        }
        else if (receiver.isEmpty())
        {
            givePack(pack, result);
        }
        else
        {
            give(pack, receiver);
            result.set("exchangegift", 1)
                .set("exchangeto", Doc.of("receiverId", receiver, "receiverName",
                                          feature(Profiles.class).briefly(receiver).text("name"), "sendTime", now()));
        }
        long paid = user().add("payTotal", Math.round(pack.real("dollar") * 100));
        return result.setAll(
            Doc.of("status", DELIVERED, "gold", gold(), "payTotal", paid, "cost", pack.text("dollar")));
    }

    /** While that event runs, the gold of each purchase counts, and a mail brings what a level promises. */
    private void payBack(long bought, Doc result)
    {
        Doc event = player().doc("repayinfo");
        if (now() < event.number("startTime") || now() >= event.number("endTime"))
        {
            return;
        }
        long before = event.number("payPoint");
        long points = event.add("payPoint", bought);
        for (Doc level : event.list("payRewards"))
        {
            if (level.number("point") > before && level.number("point") <= points)
            {
                feature(Mails.class).deliver(Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", PAY_BACK, "contents",
                                                    HOW_IT_WORKS, "rewardId", Goods.promisedIn(level.list("reward")).text()));
            }
        }
        result.set("repay_add", points);
    }

    /** The log-in data list who was given what: most packs only once. */
    private void give(Doc pack, String receiver)
    {
        List<Doc> gifts = player().list("exchange_gift");
        gifts.removeIf(gift -> gift.text("exchangeId").equals(pack.text("id")) && gift.text("receiverId").equals(receiver));
        gifts.add(Doc.of("exchangeId", pack.text("id"), "receiverId", receiver, "uid", uid(),
                         "sendTime", now()));
    }

    private void givePack(Doc pack, Doc result)
    {
        grant(Goods.gold(pack.number("gold_doller")));
        Goods contents = Goods.NONE;
        for (long[] entry : pack.groups("item"))
        {
            int id = (int) entry[0];
            contents = contents.and(id <= Goods.GOLD ? Goods.of(id, entry[1]) : Goods.item(id, entry[1]));
        }
        for (long[] entry : pack.groups("equipment"))
        {
            contents = contents.and(Goods.of(Goods.EQUIP, (int) entry[0], entry[1]));
        }
        if (!contents.parts().isEmpty())
        {
            result.set("reward", grant(contents));
        }
        if (pack.text("type").equals(FLASH_SALE))
        {
            player().set("cur_limitbuy_gift_num", Math.max(player().number("cur_limitbuy_gift_num") - pack.number("copies"), 0));
        }
        else if (!pack.text("type").equals("1"))
        {
            pack.set("bought", 1);
        }
        Doc card = player().find("monthLyCards", "itemId", pack.text("id"));
        if (card != null && card.integer("available") == 0)
        {
            card.set("available", 1).set("times", 0).set("accepted", 0);
        }
    }

    private Doc takeDailyReward(Doc params)
    {
        Doc card = found(player().find("monthLyCards", "itemId", params.text("itemId")));
        if (card.integer("accepted") == 1)
        {
            return Doc.of("reward", List.of()); // he has missed today's
        }
        require(card.integer("available") == 1);

        card.set("accepted", 1);
        if (card.add("times", 1) >= card.number("count"))
        {
            card.set("available", 0).set("times", 0);
            player().find("exchange", "id", card.text("itemId")).set("bought", 0);
        }
        return Doc.of("reward", grant(Goods.promisedIn(card.list("reward"))));
    }

    private static Doc undrawn()
    {
        return Doc.of("isopen", 1);
    }

    private List<Doc> gifts()
    {
        return data("offers").list("randomGifts");
    }

    /** The gifts of the list come in turn. */
    private Doc drawGift()
    {
        List<Doc> gifts = gifts();
        randomGift = gifts.get(draws++ % gifts.size()).set("isopen", 1);
        drawnGifts.put(now(), randomGift);
        return randomGift;
    }

    /** An order may come long after its payment, when another gift lies there, or none. */
    private Doc giftPaidBy(Doc order)
    {
        Map.Entry<Long, Doc> drawn = drawnGifts.floorEntry(order.number("purchaseTime"));
        if (drawn == null)
        {
            drawn = drawnGifts.lastEntry(); // not every store tells the time
        }
        return drawn == null ? gifts().get(0) : drawn.getValue();
    }

    private List<Doc> giveRandomGift(Doc gift)
    {
        if (gift == randomGift)
        {
            randomGift = undrawn();
        }
        grant(Goods.gold(gift.number("send_gold")));
        return grant(gift.list("award").stream()
                         .map(award -> Goods.item(award.integer("id"), award.number("num")))
                         .reduce(Goods.NONE, Goods::and));
    }
}
