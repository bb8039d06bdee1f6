using System.Collections;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Audio;
using Roded.Flow;

namespace ZARQ.Initialization;

/// <summary>Those who say hello on the splash. They stay until the next page is there, so that nobody looks at an empty sky meanwhile.</summary>
public sealed class SplashSquad : SceneComponent
{
    private const float LeavingSeconds = 0.35f;

    /// <summary>What leaves upwards, and what leaves downwards.</summary>
    [Authored, Needed]
    private RectTransform m_Above;

    [Authored, Needed]
    private RectTransform m_Below;

    /// <summary>Called by the clip.</summary>
    public void PlaySound(string path) => AudioManager.Instance?.PlaySFX(path, false, 0, 1);

    public void MakeWay()
    {
        SceneObject.KeepAcrossScenes();
        // Before the page, but behind what may cover it.
        Transform.LocalPosition = new Vector3(0, 0, -1);
        StartRoutine(LeaveForNextPage());
    }

    private IEnumerator LeaveForNextPage()
    {
        do
        {
            yield return null;
        }
        while (FlowManager.Instance.IsBusy);
        m_Above.TweenAnchoredPosition(new Vector2(0, 560), LeavingSeconds).WithEase(Ease.InBack, 0.6f);
        m_Below.TweenAnchoredPosition(new Vector2(0, -560), LeavingSeconds).WithEase(Ease.InBack, 0.6f).OnCompleted(() => Destroy(SceneObject));
    }
}
