using System.Collections;
using System.Collections.Generic;
using Roded.Extensions;

namespace Roded.PromoVideos.Configurations;

/// <summary>When a film is shown, and the parts of the screen that shows it.</summary>
public sealed class Video : Toggle
{
    /// <summary>The name of a <see cref="PopupType"/>.</summary>
    public string Name { get; private set; }

    /// <summary>At 5, for instance, the film is shown again at every fifth start of the game; 0 for never again.</summary>
    public int Sessions { get; private set; }

    public bool ShowOnFirstLaunch { get; private set; }

    public CtaButton Cta { get; private set; } = new();

    public LocalizedTitle Title { get; private set; } = new();

    public CloseButton Close { get; private set; } = new();

    public TappedAction ScreenTapAction { get; } = new("ScreenTapAction");

    public TappedAction VideoTapAction { get; } = new("VideoTapAction");

    public override void Parse(Hashtable values)
    {
        base.Parse(values);
        Name = values.GetValue("Name", nameof(PopupType.Welcome));
        Sessions = values.GetValue("Sessions", 0);
        ShowOnFirstLaunch = values.GetValue("ShowOnFirstLaunch", false);
        Cta = ParseChild<CtaButton>(values, "Cta");
        Title = ParseChild<LocalizedTitle>(values, "Title");
        Close = ParseChild<CloseButton>(values, "Close");
        ScreenTapAction.Parse(values);
        VideoTapAction.Parse(values);
    }
}

public sealed class Promos
{
    public List<Video> Videos { get; set; } = [];
}
