using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.EditorTools;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>A hat that rises out of a chest and lands on the pup.</summary>
public class TreasureChestHatController : SceneComponent, IDisposable, ISpeaker
{
    [Authored]
    private string m_Sfx = "ZARQ_TH_HatChestOpen";

    /// <summary>Can't be seen until the hat comes.</summary>
    [Authored, Needed]
    private Transform m_HatAnchor;

    [Authored]
    private Transform m_Hat;

    [Authored, Needed]
    private TimelinePlayer m_ShowHatTimeline;

    [Authored]
    private string m_VO = "ZONE_BEACH_TREASURECHEST_PIRATEOUTFIT";

    private Action m_OnShowCompleted;

    public string SFX => m_Sfx;

    public void Initialize() => m_HatAnchor.LocalScale = Vector3.Zero;

    public void Dispose()
    {
        m_OnShowCompleted = null;
        IfAlive(m_ShowHatTimeline)?.Stopped -= OnHatShown;
    }

    /// <param name="onShowCompleted">The pup wears it.</param>
    public void ShowHat(Action onShowCompleted)
    {
        m_OnShowCompleted = onShowCompleted;
        m_ShowHatTimeline.Stopped += OnHatShown;
        m_ShowHatTimeline.Play();
        VOController.PlayVoiceOver(m_VO);
    }

    protected override void OnDestroyed() => Dispose();

    private void OnHatShown(TimelinePlayer timeline)
    {
        timeline.Stopped -= OnHatShown;
        m_HatAnchor.LocalScale = Vector3.One;
        if (Alive(m_Hat) && Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterHatController>() is { } hats)
        {
            hats.ResetCustomHat();
            hats.AssignCustomHat(m_Hat);
            m_Hat = null;
        }
        var onCompleted = m_OnShowCompleted;
        m_OnShowCompleted = null;
        onCompleted?.Invoke();
    }
}
