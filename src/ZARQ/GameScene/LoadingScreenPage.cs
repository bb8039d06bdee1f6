/*
 * Runs one endless routine from the first frame that creates, shows, hides and destroys each
 * loading screen in turn, waiting for its animations between the steps.
 */
using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Flow;

namespace ZARQ.GameScene;

/// <summary>Shows all loading screens one after the other, for people who work on them.</summary>
public sealed class LoadingScreenPage : SceneComponent
{
    [Authored]
    private List<LoadingScreen> _screens = [];

    [Authored]
    private float _seconds = 2;

    protected override void OnFirstFrame() => StartRoutine(ShowAll());

    private IEnumerator ShowAll()
    {
        // Three screens give 0, 1, 2, 0 and so on. The list must hold at least one, as its first
        // entry is read at once.
        for (var i = 0; ; i = (i + 1) % _screens.Count)
        {
            var screen = Instantiate(_screens[i]);
            if (screen is ScreenShotLoadingScreen card)
            {
                var texture = new RenderTexture(1024, 1024, "Last picture");
                Picture.CopyTo(texture);
                card.SetTexture(texture);
            }
            screen.Show(null, null);
            // Hiding has to wait until the screen has finished coming in, and destroying until it
            // has finished going out.
            while (screen.IsBusy)
            {
                yield return null;
            }
            yield return new WaitSeconds(_seconds);
            screen.Hide(null);
            while (screen.IsBusy)
            {
                yield return null;
            }
            screen.DestroyLoadingScreen();
            yield return new WaitSeconds(_seconds / 4);
        }
    }
}
