/*
 * Chooses the film that is due and carries it from opening to closing. Initialize loads the
 * configuration, and each update of it, IsEligible and Show choose again through Choose. Show then
 * sets _isOpen, which holds Content fixed until Dismiss clears both. The session count lies in the
 * user data as text, and PromotionalContent reads it to tell whether a film is due.
 */
using System;
using System.Globalization;
using Engine.Objects;
using Roded.PromoVideos.Configurations;
using Roded.UserData;

namespace Roded.PromoVideos;

/// <summary>Decides whether a film greets the player, and shows it. The current screen asks for it, and ends it.</summary>
public sealed class PromotionalVideoService : IPromotionalService
{
    private const string SessionCounts = "SessionCounts";

    private bool _isOpen;

    public event Action Opened;
    public event Action Closed;
    public event Action<bool> PrepareCompleted;

    public static IAudioService AudioService { get; } = new AudioService();

    public PromoVideosConfiguration Configuration { get; private set; }

    public PromotionalContent Content { get; set; }

    /// <summary>How many games have begun, this one with them.</summary>
    public static int GetSessionCount()
        => int.TryParse(UserDataManager.LoadString(SessionCounts), NumberStyles.Integer, CultureInfo.InvariantCulture, out var count) ? count : 0;

    public void Initialize()
    {
        // A second call must not make another configuration.
        if (Alive(Configuration))
        {
            return;
        }
        Configuration = DataAsset.Create<PromoVideosConfiguration>();
        // Subscribed before Load, so that an update raised while loading is not missed.
        Configuration.Updated += _ => Choose();
        Configuration.Load();
        AudioService.Initialize();
    }

    public bool IsEligible()
    {
        Choose();
        return Content is not null;
    }

    public void Prepare()
    {
        // Without a listener nothing is chosen.
        if (PrepareCompleted is { } completed)
        {
            Guard.Raise(completed, IsEligible());
        }
    }

    public void Show()
    {
        if (IsEligible())
        {
            // Set before the content opens, so that a configuration update from here on cannot
            // replace the film.
            _isOpen = true;
            AudioService.PauseAll();
            Content.Show();
            Guard.Raise(Opened);
        }
    }

    public void Dismiss()
    {
        // Content is cleared last: it is needed here to close its screen, and listeners of Closed
        // can still see it.
        Content?.Dismiss();
        AudioService.ResumeAll();
        Guard.Raise(Closed);
        (Content, _isOpen) = (null, false);
    }

    /// <summary>
    /// An absent or unreadable count reads as 0, so the first start stores "1".
    /// </summary>
    internal static void CountSession() => UserDataManager.SaveString(SessionCounts, (GetSessionCount() + 1).ToString(CultureInfo.InvariantCulture));

    // What is shown stays, or nothing could close it.
    private void Choose() => Content = _isOpen ? Content : IfAlive(Configuration)?.GetUpSell();
}
