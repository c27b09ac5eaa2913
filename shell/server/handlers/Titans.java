package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The titans game. The player's blows are reckoned in the game, which tells what is left of blood and energy. */
public final class Titans extends Feature
{
    private static final String TABLE = "titans.xml";
    private static final int MOST_ENERGY = 100; // without VIP points
    private static final int ENERGY_TO_BEGIN = 10;
    private static final long REGAIN_TIME = Duration.ofMinutes(6).toMillis();
    private static final int GOLD_OF_FIRST = 20; // each further titan leaves as much more
    private static final int UNHURT = -1;
    private static final int MOST_HELPERS = 20;

    private int level = 1;
    private long blood = UNHURT;
    private long energy = 60;
    private long energyTime;
    private long toldEnergy;
    private long presents; // that the game has counted since, or will
    private boolean isFighting;
    private boolean hasFought;
    private long bag;
    private long taken;
    private long restUntil; // seconds
    private List<Doc> helpers = List.of(); // as the panel has shown them
    private final List<Doc> awards = new ArrayList<>();

    @Override
    protected void register()
    {
        on("killTitan.open", params -> open());
        on("killTitan.start", this::start);
        on("killTitan.attack", params -> {
            note(params);
            return game();
        });
        on("killTitan.pause", this::end);
        on("killTitan.close", this::end);
        on("killTitan.levelup", this::fell);
        on("killTitan.award", params -> award());
    }

    /** From friends; it may go beyond what time gives back. */
    void addEnergy(long amount)
    {
        energy += amount;
        presents += amount;
    }

    /** As the game's bar has it. */
    private long mostEnergy()
    {
        return MOST_ENERGY + rows("vip").stream()
            .filter(level -> level.number("point") <= player().doc("vip").number("score"))
            .mapToLong(level -> level.number("titan")).max().orElse(0);
    }

    private void regain()
    {
        long steps = energyTime == 0 ? 0 : (now() - energyTime) / REGAIN_TIME;
        energy = Math.max(energy, Math.min(energy + steps, mostEnergy()));
        energyTime = energyTime == 0 ? now() : energyTime + steps * REGAIN_TIME;
    }

    /** Before the fight the game may not know yet how it stands. */
    private void note(Doc params)
    {
        if (isFighting)
        {
            long left = params.number("blood");
            if (left > 0) // else it tells of the titan that has just fallen
                blood = blood == UNHURT ? left : Math.min(blood, left);
            long used = toldEnergy - params.number("energy");
            energy = Math.max(0, energy - Math.max(0, used < 0 ? used + presents : used));
        }
        regain();
    }

    private Doc game()
    {
        toldEnergy = energy;
        presents = 0;
        Doc game = Doc.of("current", level, "remainBlood", blood, "energy", energy, "awardMoney", bag, "isBegin", isFighting);
        game.set("remainGold", data("titans").number("pool") - taken).set("cdEndTime", restUntil).set("isFirst", hasFought ? 0 : 1);
        return Doc.of("kt", game, "atk", attack());
    }

    /** Of one blow: the player's own strength, and what each helper adds, as the panel shows them. */
    private long attack()
    {
        List<Doc> strengths = elements(TABLE, "a");
        List<Doc> bands = elements(TABLE, "m");
        float share = (float) elements(TABLE, "friendHitModulus").get(0).real("text");
        long attack = strengthAt(strengths, user().integer("level"));
        for (Doc helper : helpers)
        {
            Doc band = bands.stream().filter(each -> each.number("f") >= helper.number("intimacy")).findFirst()
                .orElse(bands.get(bands.size() - 1));
            float closeness = (int) (band.real("text") * 100) * 0.01f; // the game's own precision: it rounds up
            attack += (long) Math.ceil(strengthAt(strengths, helper.integer("mainBuildingLevel")) * closeness * share);
        }
        return attack;
    }

    private static long strengthAt(List<Doc> strengths, int level)
    {
        return strengths.get(Math.min(Math.max(level, 1), strengths.size()) - 1).number("text");
    }

    private Doc open()
    {
        regain();
        helpers = whoHelps();
        return game().set("ktf", helpers).set("ktfNums", helpers.size()).set("records", awards)
            .set("offlineReward", 0).set("canInvite", feature(TitanEnergy.class).canInvite() ? 1 : 0);
    }

    /** Those who help anybody, and the player's own friends. */
    private List<Doc> whoHelps()
    {
        List<Doc> all = new ArrayList<>(data("titans").list("helpers"));
        feature(Friends.class).friends().stream()
            .limit(MOST_HELPERS - all.size())
            .forEach(friend -> all.add(friend.pick("name", "pic", "mainBuildingLevel", "intimacy")));
        return all;
    }

    private Doc start(Doc params)
    {
        regain();
        require(energy >= ENERGY_TO_BEGIN);
        isFighting = true;
        hasFought = true;
        return game();
    }

    private Doc end(Doc params)
    {
        note(params);
        isFighting = false;
        return new Doc();
    }

    /** Behind the last one the first one stands again, a day later. */
    private Doc fell(Doc params)
    {
        if (params.integer("lv") != level)
        {
            return game(); // he has missed the reply
        }
        require(isFighting && params.number("blood") == 0);
        note(params);
        bag += (long) GOLD_OF_FIRST * level;
        taken += (long) GOLD_OF_FIRST * level;
        blood = UNHURT;
        level++;
        if (level > data("titans").integer("titans"))
        {
            level = 1;
            taken = 0;
            restUntil = now() / 1000 + Duration.ofDays(1).toSeconds();
        }
        return game();
    }

    private Doc award()
    {
        if (bag == 0)
        {
            return game().set("gold", gold()).set("records", awards); // he may have missed the last one
        }
        grant(Goods.gold(bag));
        Doc award = Doc.of("awardTime", now(), "goldNum", bag);
        awards.add(0, award);
        bag = 0;
        return game().set("gold", gold()).set("record", award);
    }
}
