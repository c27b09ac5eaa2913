package server.handlers;

import java.nio.charset.StandardCharsets;
import java.security.MessageDigest;
import java.security.NoSuchAlgorithmException;
import java.util.HexFormat;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Json;

/**
 * The gateway's picture of what a player shares, and his own head picture. Its other commands have the fixed answer in
 * "www".
 */
public final class Gateway extends Feature
{
    private static final String SHARE_IMAGE = "user/CreateShareImage";
    private static final String UPLOAD_PHOTO = "user/UploadPhoto";

    private byte[] photo; // the player's, as it was uploaded last

    @Override
    protected void register()
    {
        onWeb("/gameservice/www/gateway/json.php", this::makePicture);
        onWeb("/avatar/", request -> photo);
    }

    /** A form of two parts: the file, and what is said of it. */
    private Doc keepPhoto(String form)
    {
        Doc call = Json.readObject(partOf(form, "data"));
        Doc params = call.list("data").get(0).list("params").get(0);
        boolean isGenuine = call.text("authkey").equals(
            digest(data("session").text("gatewayKey") + "data0commandName" + UPLOAD_PHOTO + "params0gameuid" +
                   params.text("gameuid") + "photo_seq" + params.text("photo_seq")));
        if (isGenuine)
        {
            photo = partOf(form, "file").getBytes(StandardCharsets.ISO_8859_1);
        }
        return Doc.of("response", List.of(Doc.of("status", isGenuine ? 1 : 0)));
    }

    private static String partOf(String form, String name)
    {
        int head = form.indexOf("name=\"" + name + "\"");
        int begin = form.indexOf("\r\n\r\n", head) + 4;
        return form.substring(begin, form.indexOf("\r\n--", begin));
    }

    private Doc makePicture(WebRequest request)
    {
        String body = new String(request.body(), StandardCharsets.UTF_8);
        if (body.contains(UPLOAD_PHOTO))
        {
            return keepPhoto(new String(request.body(), StandardCharsets.ISO_8859_1));
        }
        if (!body.contains(SHARE_IMAGE))
        {
            return null;
        }
        Doc call = Json.readObject(body);
        Doc params = call.list("data").get(0).list("params").get(0);
        String signed = data("session").text("gatewayKey") + "data0commandName" + SHARE_IMAGE + "params0gameuid" +
            params.text("gameuid") + "lang" + params.text("lang") + "text" + params.text("text");
        boolean isGenuine = call.text("authkey").equals(digest(signed));
        Doc picture = Doc.of("img_url", "http://game.test/share/" + params.text("gameuid") + ".png");
        return Doc.of("response", List.of(isGenuine ? Doc.of("status", 1, "data", picture) : Doc.of("status", 0)));
    }

    private static String digest(String text)
    {
        try
        {
            byte[] sum = MessageDigest.getInstance("MD5").digest(text.getBytes(StandardCharsets.UTF_8));
            return HexFormat.of().withUpperCase().formatHex(sum);
        }
        catch (NoSuchAlgorithmException impossible)
        {
            throw new IllegalStateException(impossible);
        }
    }
}
