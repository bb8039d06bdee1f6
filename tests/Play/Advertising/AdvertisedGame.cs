using System.IO;

namespace Play.Advertising;

/// <summary>The content of a game with advertisements: cards.</summary>
internal static class AdvertisedGame
{
    /// <param name="content">An empty folder for it.</param>
    /// <param name="rules">Null for none, as the game comes.</param>
    /// <param name="hasViews">With the screens that come before the title page.</param>
    public static Player Start(string content, string? rules, bool hasViews, params string[] options)
    {
        ProjectContent.CopyTo(content);
        var cards = Path.Combine(ProjectContent.Folder, "..", "tests", "Play", "Advertising", "Content");
        foreach (var file in Directory.EnumerateFiles(cards, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(content, Path.GetRelativePath(cards, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
        if (rules is not null)
        {
            File.WriteAllText(Path.Combine(content, "Configs", "AdvertisementHelper.json"), rules);
        }
        if (hasViews)
        {
            var flow = Path.Combine(content, "XML", "Flow", "Flow.xml");
            File.WriteAllText(flow, File.ReadAllText(flow).Replace("""<action key="LEAVE_SPLASH" view="LANDING_PAGE" queue="true" />""", """
                <action key="LEAVE_SPLASH" view="ADVERTISEMENT_WARNING" queue="true" />
                <action key="GO_TO_ADVERTISEMENT_GATE" view="ADVERTISEMENT_GATE" queue="true" />
                <action key="GO_TO_MAIN_MENU" view="ADVERTISEMENT_INTRO" queue="true" />
                <view key="ADVERTISEMENT_WARNING" name="AdvertisementWarning" />
                <view key="ADVERTISEMENT_GATE" name="AdvertisementGate" />
                <view key="ADVERTISEMENT_INTRO" name="AdvertisementIntro" />
                """));
        }
        return Player.StartOther(typeof(CardGame).Assembly.Location, ["--content", content, .. options]);
    }
}
