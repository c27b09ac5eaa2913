package server.handlers;

import java.time.Duration;
import java.util.List;
import java.util.Set;
import java.util.stream.IntStream;
import server.Doc;
import server.Feature;
import server.Goods;

/** The lord's talent trees: a level costs an item, and a skill that is used by hand has to rest. */
public final class LordSkills extends Feature
{
    static final Duration EFFECT = Duration.ofHours(4);

    private static final int FIRST_USABLE = 10; // a skill's "type"
    private static final int RECALL = 10;
    private static final int SANCTUARY = 11;
    private static final int HARVEST = 12;
    private static final int SHARED_SANCTUARY = 14;
    private static final int TRAPS = 15;
    private static final int STATE = 18;
    private static final int STAMINA = 20;

    private static final Set<Integer> LASTING = Set.of(SANCTUARY, SHARED_SANCTUARY, STATE);
    private static final int OBLIVION = 200040;
    private static final String TOO_FEW_ITEMS = "104914";
    private static final String NOBODY_AWAY = "noMarchToRecall";

    @Override
    protected void register()
    {
        on("skill.level.up", this::rise);
        on("skill.save", params -> new Doc()); // each level has been paid for and noted by then
        on("skill.clear", this::clear);
        on("skill.use", this::use);
        on("talent.save", this::saveTalents);
        on("talent.clear", this::clearTalents);
    }

    private Doc lord()
    {
        return player().list("userGenerals").get(0);
    }

    /** Whoever takes the city now finds its stores empty. */
    boolean hidesStores()
    {
        return lord().list("skill").stream().anyMatch(
            skill -> skill.number("actTime") > now() && row(skill.text("skillId")).integer("type") == SANCTUARY);
    }

    private int levelOf(String skill)
    {
        return lord().list("ability").stream().mapToInt(tree -> tree.integer(skill)).max().orElse(0);
    }

    private Doc treeOf(int id)
    {
        Doc tree = lord().find("ability", "id", id);
        if (tree == null)
        {
            tree = Doc.of("id", id);
            lord().list("ability").add(tree);
        }
        return tree;
    }

    private Doc rise(Doc params)
    {
        String skill = params.text("skillId");
        Doc tree = row(params.text("abilityId"));
        int place = List.of(tree.text("skill").split("\\|")).indexOf(skill);
        require(place >= 0 && levelOf(skill) < row(skill).integer("max_lv") && isUnlocked(row(skill)));

        int cost = Integer.parseInt(tree.text("itemid").split("\\|")[place]);
        require(item(cost).number("count") > 0, TOO_FEW_ITEMS);
        pay(Goods.item(cost, 1));
        push("push.item.del", item(cost).pick("itemId", "count", "uuid"));
        treeOf(tree.integer("id")).add(skill, 1);
        return Doc.of("skillId", skill, "skillLevel", levelOf(skill));
    }

    private boolean isUnlocked(Doc skill)
    {
        List<long[]> needs = skill.text("condition_skill").isEmpty() ? List.of() : skill.groups("condition_skill");
        return needs.isEmpty() || needs.stream().anyMatch(need -> levelOf(String.valueOf(need[0])) >= need[1]);
    }

    /** What the levels have cost comes back. The game takes the scroll from its bag by itself. */
    private Doc clear(Doc params)
    {
        Goods spent = lord().list("ability").stream().map(this::costOf).reduce(Goods.NONE, Goods::and);
        if (spent.parts().stream().allMatch(part -> part.amount() == 0)) // he has missed that nothing is left to forget
        {
            after(Duration.ZERO, () -> push("push.item.add", item(OBLIVION).pick("itemId", "count", "uuid")));
            return Doc.of("gold", gold());
        }
        if (params.text("itemUUid").isEmpty())
        {
            pay(Goods.gold(config("ability_cost").number("k3")));
        }
        else
        {
            feature(Items.class).spend(OBLIVION, 1);
        }
        lord().list("ability").clear();
        grant(spent);
        spent.parts().forEach(part -> push("push.item.add", item(part.id()).pick("itemId", "count", "uuid")));
        return Doc.of("gold", gold());
    }

    private Goods costOf(Doc levels)
    {
        Doc tree = row(levels.text("id"));
        String[] skills = tree.text("skill").split("\\|");
        String[] costs = tree.text("itemid").split("\\|");
        return IntStream.range(0, skills.length)
            .mapToObj(place -> Goods.item(Integer.parseInt(costs[place]), levels.integer(skills[place])))
            .reduce(Goods.NONE, Goods::and);
    }

    private Doc use(Doc params)
    {
        String id = params.text("skillId");
        Doc skill = row(id);
        Doc rest = lord().find("skill", "skillId", id);
        require(skill.integer("type") >= FIRST_USABLE && levelOf(id) > 0 && (rest == null || rest.number("endTime") <= now()));

        Doc effects = effectsOf(skill);
        lord().list("skill").remove(rest);
        rest = Doc.of("uuid", newUuid("skill"), "ownerId", lord().text("uuid"), "skillId", id, "startTime", now(),
                      "endTime", now() + Duration.ofMinutes(skill.number("cd_time")).toMillis(),
                      "actTime", LASTING.contains(skill.integer("type")) ? now() + EFFECT.toMillis() : 0, "stat", 1);
        lord().list("skill").add(rest);
        return rest.copy().setAll(effects);
    }

    private Doc effectsOf(Doc skill)
    {
        switch (skill.integer("type"))
        {
        case RECALL:
            require(feature(Marches.class).recallAll(), NOBODY_AWAY);
            return new Doc();
        case HARVEST:
            feature(Harvest.class).bringIn(skill.real("para1"));
            return new Doc();
        case TRAPS:
            return Doc.of("trap", feature(Training.class).giveTraps(skill.number("base")));
        case STATE:
            return Doc.of("itemEffectObj", feature(Statuses.class).begin(skill.integer("para1")));
        case STAMINA:
            return Doc.of("itemEffectObj", feature(Stamina.class).change(skill.number("base")));
        default:
            return new Doc();
        }
    }

    // Talents, which have points of their own

    private Doc saveTalents(Doc params)
    {
        List<Doc> talents = player().list("talent");
        talents.clear();
        params.groups("talentData").forEach(talent -> talents.add(Doc.of("id", talent[0], "level", talent[1])));
        return new Doc();
    }

    private Doc clearTalents(Doc params)
    {
        player().list("talent").clear();
        return Doc.of("gold", gold());
    }
}
