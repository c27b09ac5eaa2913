package server.handlers;

import java.util.ArrayList;
import java.util.HashSet;
import java.util.List;
import java.util.Set;
import java.util.function.BiConsumer;
import server.Doc;

/** What the ring round a tile asks about it, and what its buttons do to it without a march. */
public final class TileDetails extends MapFeature
{
    private static final int GATHERING_SPEED = 65; // an effect, in percent
    private static final int TOO_STRONG = 10; // levels above the player's castle
    private static final int FIELD_ITEM = 11; // the "type" of an item that puts a field on the map
    private static final long DAY = 86_400;
    private static final long SCOUT_WOOD = 100; // for each level of the target

    private final List<BiConsumer<Doc, Doc>> detailHooks = new ArrayList<>();
    private final Set<Integer> placedFields = new HashSet<>(); // with the player's items

    @Override
    protected void register()
    {
        on("world.get.detail", this::detail);
        on("world.scout.detail", this::scoutDetail);
        on("world.use", this::placeField);
        on("leader.rally.point", this::markRallyPoint);
        onDone("world.mv", this::tellRallyPoint);
        onDone("world.mv.gold", this::tellRallyPoint);
    }

    /** Adds to each reply to "world.get.detail"; it gets what stands on the tile, and the reply. */
    public void onDetail(BiConsumer<Doc, Doc> complete)
    {
        detailHooks.add(complete);
    }

    /** Whether the player has put the field there, with an item of his. */
    boolean isPlaced(int field)
    {
        return placedFields.contains(field);
    }

    /** In wood. */
    public static long scoutCost(Doc target)
    {
        return SCOUT_WOOD * Math.max(1, target.number("l"));
    }

    private Doc detail(Doc params)
    {
        Doc thing = map().tile(params.integer("serverId"), params.integer("point"));
        Doc reply = params.pick("point").setAll(thing.pick("uid", "mchp", "mmhp"));
        if (thing.text("o").equals(user().text("name")))
        {
            reply.set("uid", uid());
        }
        if (thing.integer("t") == WorldMap.CITY)
        {
            reply.set("targetTooStrong", thing.integer("l") >= castleLevel() + TOO_STRONG);
        }
        // A field that has been used up is empty land by now.
        if (thing.integer("t") == WorldMap.FIELD || thing.integer("t") == WorldMap.EMPTY)
        {
            reply.set("tq", thing.number("v"));
        }
        if (feature(Territories.class).bonusAt(params.integer("point"), GATHERING_SPEED) > 0)
        {
            reply.set("territory_positive_effect", 1);
        }
        detailHooks.forEach(hook -> hook.accept(thing, reply));
        return reply;
    }

    private Doc scoutDetail(Doc params)
    {
        Doc target = map().tile(params.integer("point"));
        return params.pick("point").setAll(target.pick("pic"))
            .set("scoutCost", scoutCost(target))
            .set("scoutTime", feature(Marches.class).scoutTime(target));
    }

    private Doc placeField(Doc params)
    {
        int point = params.integer("point");
        int item = feature(Items.class).byUuid(params.text("itemUUid")).integer("itemId");
        Doc kind = row(item);
        require(kind.integer("type") == FIELD_ITEM && point >= 1 && point <= WorldMap.SIDE * WorldMap.SIDE);
        require(terrain().isOpen(point) && map().tile(point).integer("t") == WorldMap.EMPTY);
        feature(Items.class).spend(item, 1);
        placedFields.add(point);
        map().put(Doc.of("i", point, "t", WorldMap.FIELD, "t1", kind.text("type2"), "l", 1, "v", kind.number("para1"),
                         "st", now() / 1000, "rt", now() / 1000 + DAY));
        return Doc.of("pointId", point, "itemid", item);
    }

    private Doc markRallyPoint(Doc params)
    {
        Doc alliance = player().doc("alliance");
        require(alliance.text("learderUid").equals(uid()));
        alliance.setAll(params.pick("rallyPoint"));
        tellRallyPoint();
        return params.pick("rallyPoint");
    }

    /** The way there begins at the leader's city, and only the leader marks it. */
    private void tellRallyPoint()
    {
        Doc alliance = player().doc("alliance");
        if (alliance.integer("rallyPoint") != 0 && alliance.text("learderUid").equals(uid()))
        {
            alliance.set("leaderPoint", city());
        }
        if (alliance.has("rallyPoint"))
        {
            push("push.rally.point", alliance.pick("rallyPoint", "leaderPoint"));
        }
    }
}
