using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Missions;

/// <summary>A bubble in the pup's colours rises over it, with Kestan in it, and he says why he calls.</summary>
public sealed class IncomingCallState : CallToActionState
{
    private const string ActivationTrack = "CallBubbleActivation";
    private const string BlendTrack = "CallBubbleBlend";

    [Authored, Needed]
    private TimelinePlayer m_Timeline;

    /// <summary>Follows the pup.</summary>
    [Authored, Needed]
    private Transform m_CharacterCTAAnchor;

    /// <summary>How high over it.</summary>
    [Authored, Needed]
    private Transform m_CharacterWorldAnchor;

    [Authored, Needed]
    private BillboardComponent m_BillboardCTA;

    [Authored]
    private List<sCharacterToCallBubble> m_CharacterToShield = [];

    [Authored]
    private CharacterVODefinition m_CharacterVODefinition;

    /// <summary>On foot, and in the vehicle.</summary>
    [Authored]
    private MinMaxFloat m_ShieldPositionY = new(1.6f, 2.6f);

    [Authored]
    private MinMaxFloat m_ShieldScale = new(0.8f, 1);

    private CharacterService m_CharacterService;
    private Engine.Drawing.Camera m_MainCamera;
    private Animator m_Shield;
    private bool m_IsCurrentCharacterOnFoot;

    public override void OnBegin()
    {
        base.OnBegin();
        CallTurns.Take(nameof(eNPCType.Kestan));
        m_BillboardCTA.ComponentEnabled = true;
        (m_CharacterService, m_MainCamera) = (Locator.Get<CharacterService>(), Locator.Get<SandboxCameraService>()?.MainCamera);
        m_Shield = IfAlive(m_CharacterToShield.Find(entry => entry.Name == CurrentPup?.BaseCharacterName)?.Animator);
        m_Timeline.Bind(ActivationTrack, IfAlive(m_Shield)?.SceneObject);
        m_Timeline.Bind(BlendTrack, m_Shield);
        // A journey to another world has hidden it.
        m_CharacterWorldAnchor.LocalScale = Vector3.One;
        SetUpShield();
        m_Timeline.Stopped += OnTimelineStopped;
        AtEnd(StopShowing);
        m_Timeline.Play();
        if (CurrentCallToActionContext is { } context)
        {
            context.EnableCTAButton();
            if (!context.UseCustomCallToAction)
            {
                HeroMissionActivatedGameEvent.SendEvent(Locator.Get<HeroModeService>()?.QueryNextMission());
            }
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (CurrentPup is not { } pup)
        {
            return;
        }
        if (pup.IsOnFoot != m_IsCurrentCharacterOnFoot)
        {
            SetUpShield();
        }
        m_CharacterCTAAnchor.Position = pup.AssetVisual is { } looks ? looks.Transform.Position : pup.Transform.Position;
        if (Alive(m_MainCamera))
        {
            var turned = m_CharacterCTAAnchor.Euler;
            m_CharacterCTAAnchor.Forward = -m_MainCamera.Transform.Forward;
            m_CharacterCTAAnchor.Euler = turned with { Y = m_CharacterCTAAnchor.Euler.Y };
        }
    }

    /// <summary>Called by the timeline.</summary>
    public void TriggerVO()
    {
        if (CurrentPup is { } pup && IfAlive(m_CharacterVODefinition)?.GetCharacterVOData(pup.BaseCharacterName) is { m_HeroMissionCallVO: { Length: > 0 } line })
        {
            VOController.PlayVoiceOver(line);
        }
    }

    [AliveOrNull]
    private Character CurrentPup => IfAlive(m_CharacterService)?.CurrentCharacter;

    private void SetUpShield()
    {
        m_IsCurrentCharacterOnFoot = CurrentPup is { IsOnFoot: true };
        m_CharacterWorldAnchor.LocalPosition = m_CharacterWorldAnchor.LocalPosition with { Y = m_IsCurrentCharacterOnFoot ? m_ShieldPositionY.Min : m_ShieldPositionY.Max };
        IfAlive(m_Shield)?.Transform.LocalScale = Vector3.One * (m_IsCurrentCharacterOnFoot ? m_ShieldScale.Min : m_ShieldScale.Max);
    }

    private void StopShowing()
    {
        IfAlive(m_BillboardCTA)?.ComponentEnabled = false;
        IfAlive(m_Shield)?.SceneObject.SetActive(false);
        IfAlive(m_Timeline)?.Stopped -= OnTimelineStopped;
        // Else it would go on to size the button, which may be hidden by now.
        IfAlive(m_Timeline)?.Stop();
    }

    private void OnTimelineStopped(TimelinePlayer timeline) => OnEnd();

    /// <summary>The speech bubble of one character.</summary>
    [Serializable]
    public sealed class sCharacterToCallBubble
    {
        public CharacterName Name;
        public Animator Animator;
    }
}
