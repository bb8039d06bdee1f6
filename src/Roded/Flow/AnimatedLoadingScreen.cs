using System.Collections;
using Engine;
using Engine.Motion;
using Roded.Timing;

namespace Roded.Flow;

/// <summary>A loading screen with a clip for coming, one that goes round, and one for going.</summary>
public class AnimatedLoadingScreen : LoadingScreen
{
    public string ShowAnimation = "Start";
    public string HideAnimation = "End";
    public string LoopingAnimation = "Cycle";

    /// <summary>How often the animation is played at least, so that the screen doesn't just flash.</summary>
    public int MinimumLoops = 1;

    protected ClipPlayer Animation;
    protected AutoTimer AnimationTimer;
    protected string CurrentAnimation = "";
    protected int NumberOfLoops;

    protected override void OnCreated()
    {
        Animation = GetComponentInChildren<ClipPlayer>();
        if (!Alive(Animation))
        {
            EngineLog.Warning("A loading screen needs a clip player on it or below; animators don't count here.", this);
        }
        AnimationTimer = new AutoTimer(0) { IsHandlingPauseManager = true };
        AnimationTimer.Completed += _ => OnAnimationTimerDone();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        AnimationTimer?.Dispose();
        StopAllRoutines();
    }

    protected override void StartShowSequence()
    {
        OnShowSequenceStarted();
        NumberOfLoops = 0;
    }

    protected override void OnShowSequenceStarted() => PlayAnimation(ShowAnimation);

    protected override void StartHideSequence()
    {
        if (NumberOfLoops < MinimumLoops)
        {
            StartRoutine(HideWhenSeen());
        }
        else
        {
            OnHidingSequenceStarted();
        }
    }

    protected override void OnHidingSequenceStarted() => PlayAnimation(HideAnimation);

    protected override void OnShown()
    {
        // This clip must begin before the callback, which may hide the screen at once.
        PlayAnimation(LoopingAnimation);
        base.OnShown();
    }

    protected virtual void PlayAnimation(string name)
    {
        if (Alive(Animation) && Animation.Find(name) is { } clip && Animation.Play(name))
        {
            CurrentAnimation = name;
            AnimationTimer.Stop();
            AnimationTimer.Duration = clip.Length / Animation.GetSpeed(name);
            AnimationTimer.Start();
        }
    }

    protected virtual void OnAnimationTimerDone()
    {
        if (CurrentAnimation == ShowAnimation)
        {
            OnShown();
        }
        else if (CurrentAnimation == HideAnimation)
        {
            OnHidden();
        }
        else if (CurrentAnimation == LoopingAnimation)
        {
            OnCycle();
        }
    }

    protected virtual void OnCycle()
    {
        NumberOfLoops++;
        AnimationTimer.Start();
    }

    private IEnumerator HideWhenSeen()
    {
        while (NumberOfLoops < MinimumLoops)
        {
            yield return null;
        }
        OnHidingSequenceStarted();
    }
}
