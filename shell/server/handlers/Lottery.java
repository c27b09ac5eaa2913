package server.handlers;

import java.util.ArrayList;
import java.util.Arrays;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The lucky wheel, and the cards that its chest deals. What comes next is settled beforehand, in "data". */
public final class Lottery extends Feature
{
    private static final int WHEEL = 1;
    private static final int CARDS = 2;
    private static final int CHEST = 100;
    private static final int FIRST_FACTOR = 200;
    private static final List<Integer> FACTORS = List.of(2, 3, 5, 10, 15, 20);
    private static final int SEVERAL = 1; // any "rewardId" but 0 and the chest's: the prize stands in "items"
    private static final int DAY = 86400;

    // The card that was turned last, in case that its reply was lost
    private String lastPosition = "";
    private Doc lastReward;

    @Override
    protected void register()
    {
        on("lottery.start", params -> params.integer("type") == CARDS ? turnCard(params) : spin());
        on("lottery.cancel", params -> {
            endDeal();
            return new Doc();
        });
        useAs(15, Goods.CHIP);
        useAs(16, Goods.DIAMOND);
    }

    /** The items that are bought for chips and diamonds. */
    private void useAs(int kind, int type)
    {
        feature(Items.class).onUse(row -> row.integer("type") == Items.RESOURCE && row.integer("type2") == kind,
                                   (row, count, params) -> {
                                       grant(Goods.of(type, row.number("para") * count));
                                       push("push.city.refresh", coins());
                                       return new Doc();
                                   });
    }

    private Doc lottery()
    {
        return player().doc("lottery");
    }

    private Doc coins()
    {
        return player().doc("resource").pick("chip", "diamond").set("gold", gold());
    }

    private static List<String> entries(String text)
    {
        return new ArrayList<>(text.isEmpty() ? List.of() : Arrays.asList(text.split("\\|")));
    }

    // The wheel

    private boolean isFree()
    {
        long sinceReset = Math.floorMod(now() / 1000 - player().number("tomorrow"), DAY);
        return lottery().number("updatetime") / 1000 < now() / 1000 - sinceReset;
    }

    private Doc spin()
    {
        if (lottery().integer("type") == CARDS && lottery().text("rewards").isEmpty())
        {
            return openDeal(); // that the cards lie there has not reached the player
        }
        if (lottery().integer("type") == CARDS)
        {
            endDeal(); // that he has given up the others has not reached the server
        }
        if (!isFree())
        {
            pay(Goods.of(Goods.CHIP, config("lottery_cost").number("k1")));
        }
        List<?> spins = (List<?>) data("Lottery").get("spins");
        String[] prize = spins.get((int) (lottery().number("times1") % spins.size())).toString().split(",");
        lottery().set("updatetime", now()).add("times1", 1);

        int key = Integer.parseInt(prize[0]);
        if (key == CHEST)
        {
            deal();
            return openDeal();
        }
        Doc reward = grant(goods(key, Long.parseLong(prize[1]))).get(0);
        return lottery().pick("times1", "times2", "updatetime")
            .set("rewards", reward.integer("type") == Goods.ITEM ? Doc.of("rewardId", SEVERAL, "items", List.of(reward))
                                                                 : reward.set("rewardId", 0))
            .set("resource", coins());
    }

    /** A key is a type of reward or an item. */
    private static Goods goods(int key, long amount)
    {
        return key < CHEST ? Goods.of(key, amount) : Goods.item(key, amount);
    }

    // The cards

    private void deal()
    {
        List<String> cards = ((List<?>) data("Lottery").get("cards")).stream().map(Object::toString).toList();
        lottery().set("type", CARDS).set("lotteryInfo", String.join("|", cards)).set("rewards", "");
        lastPosition = "";
    }

    private Doc openDeal()
    {
        return lottery().pick("times1", "times2", "updatetime")
            .set("lottery", lottery().text("lotteryInfo"))
            .set("rewards", Doc.of("rewardId", CHEST))
            .set("resource", coins());
    }

    private void endDeal()
    {
        lottery().set("type", WHEEL).set("lotteryInfo", "").set("rewards", "");
    }

    private Doc turnCard(Doc params)
    {
        if (params.text("position").equals(lastPosition))
        {
            return turned(lastReward);
        }
        require(lottery().integer("type") == CARDS);
        List<String> cards = entries(lottery().text("lotteryInfo"));
        List<String> open = entries(lottery().text("rewards"));
        String position = params.text("position");
        require(open.stream().noneMatch(card -> card.endsWith(":" + position)));
        pay(Goods.of(Goods.DIAMOND, config("lottery_cost2").number("k" + (open.size() + 1))));

        int turn = ((Number) ((List<?>) data("Lottery").get("turns")).get(open.size())).intValue();
        String[] card = cards.get(turn).split(":");
        int key = Integer.parseInt(card[0]);
        int factor = open.isEmpty() ? 1 : factorOf(Integer.parseInt(open.get(open.size() - 1).split(":")[0]));
        Doc reward = Doc.of("rewardId", key, "multiple", 1);
        if (factorOf(key) == 1)
        {
            reward = grant(goods(key, Long.parseLong(card[1]) * factor)).get(0).set("multiple", factor);
            reward.set("rewardId", key == 0 ? SEVERAL : key);
        }
        open.add(cards.get(turn) + ":" + position);
        lottery().set("rewards", String.join("|", open)).add("times2", 1);
        if (open.size() == cards.size())
        {
            endDeal();
        }
        lastPosition = position;
        lastReward = reward;
        return turned(reward);
    }

    private Doc turned(Doc reward)
    {
        return lottery().pick("times1", "times2").set("rewards", reward).set("resource", coins());
    }

    private static int factorOf(int key)
    {
        int index = key - FIRST_FACTOR;
        return index >= 0 && index < FACTORS.size() ? FACTORS.get(index) : 1;
    }
}
