using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>
/// A puddle of juice, which lies there from the start or is made by a <see cref="FruitPuddleProjectile"/>. The first pup that drives
/// through it uses it up.
/// </summary>
public sealed class FruitPuddleController : WorldObjectBaseController
{
    // Seconds.
    private const float FADE_IN_DURATION = 0.35f;
    private const float FADE_OUT_DURATION = 2;
    private const float FADE_OUT_DELAY = 1;

    [Authored]
    private bool m_ActivateOnInit;

    [Authored]
    private SmoothieColorData m_ColorData;

    /// <summary>The state without a puddle.</summary>
    [Authored, Needed]
    private WorldObjectState m_IdleState;

    [Authored, Needed]
    private WorldObjectState m_ActiveState;

    [Authored]
    private List<Renderer> m_PuddleRenderers = [];

    private Color m_ShowColor = Color.White;
    private Material m_DuplicatedMaterial;
    private Tween m_FadeTweener;
    private Action<FruitPuddleController> _becomeInactive;

    /// <summary>The puddle has faded away.</summary>
    public event Action<FruitPuddleController> OnBecomeInactive { add => Handlers.AddOnce(ref _becomeInactive, value); remove => _becomeInactive -= value; }

    public Color ShowColor => m_ShowColor;

    /// <summary>Whether the puddle is there, or on its way.</summary>
    public bool IsPuddleActive => ReferenceEquals(WorldObject?.Context.CurrentWorldObjectState, m_ActiveState) || Projectile is { IsPlayingSequence: true };

    [AliveOrNull]
    private FruitPuddleProjectile Projectile => WorldObject?.GetController<FruitPuddleProjectile>();

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        MakeMaterial();
        if (m_ActivateOnInit)
        {
            Show();
            worldObject.SetInitialState(m_ActiveState);
        }
        else
        {
            Hide(snap: true);
        }
    }

    public override void Dispose()
    {
        m_FadeTweener?.Kill();
        Locator.Get<MaterialDuplicator>()?.DeleteMaterial(m_DuplicatedMaterial);
        m_DuplicatedMaterial = null;
        base.Dispose();
    }

    /// <summary>Shows the puddle in a random colour.</summary>
    public void Show()
    {
        m_FadeTweener?.Kill();
        m_ShowColor = m_ColorData.GetRandomColor();
        IfAlive(m_DuplicatedMaterial)?.SetColor("_Color", m_ShowColor);
    }

    /// <summary>Lets a blob fly there, which becomes the puddle.</summary>
    public void ShowWithProjectile(Transform anchor, Transform projectileStartAnchor, Color juiceColour)
    {
        m_FadeTweener?.Kill();
        m_ShowColor = juiceColour;
        WorldObject.Transform.SetPose(anchor.Position, anchor.Rotation);
        Projectile?.StartSequence(projectileStartAnchor, juiceColour, OnProjectileMoveToCompleted);
    }

    public void Hide(bool snap)
    {
        if (!Alive(m_DuplicatedMaterial))
        {
            return;
        }
        m_FadeTweener?.Kill();
        m_FadeTweener = m_DuplicatedMaterial.TweenAlpha("_Color", 0, snap ? 0 : FADE_OUT_DURATION).WithDelay(snap ? 0 : FADE_OUT_DELAY).OnCompleted(() =>
        {
            WorldObject?.SetInitialState(m_IdleState);
            Guard.Raise(_becomeInactive, this);
        });
    }

    private void OnProjectileMoveToCompleted()
    {
        if (!Alive(m_DuplicatedMaterial))
        {
            return;
        }
        m_DuplicatedMaterial.SetColor("_Color", m_ShowColor.WithAlpha(0));
        m_FadeTweener?.Kill();
        m_FadeTweener = m_DuplicatedMaterial.TweenAlpha("_Color", 1, FADE_IN_DURATION).OnCompleted(() => WorldObject?.SetInitialState(m_ActiveState));
    }

    private void MakeMaterial()
    {
        m_FadeTweener?.Kill();
        if (!Alive(m_DuplicatedMaterial) && m_PuddleRenderers.Count > 0 && Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            m_DuplicatedMaterial = duplicator.DuplicateMaterial(m_PuddleRenderers[0].SharedMaterials[0], InstanceId.ToString(CultureInfo.InvariantCulture));
            m_PuddleRenderers.ForEach(renderer => renderer.SharedMaterials = [m_DuplicatedMaterial]);
        }
    }
}
