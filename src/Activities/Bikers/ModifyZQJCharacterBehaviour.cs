using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.TrailPack.Character;

namespace ZARQ.WorldObjects;

/// <summary>Tells the bikers what to do next, and takes them into a race or out of it.</summary>
public sealed class ModifyZQJCharacterBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_SetZQJActivityState;

    [Authored, TypeSafeEnum(typeof(eZQJActivityStateID))]
    private string m_ZQJActivityState = "";

    [Authored]
    private bool m_ParentToAnchor;

    [Authored]
    private Transform m_Anchor;

    [Authored]
    private bool m_ResetLocalValues;

    [Authored]
    private bool m_ResetToCharacterAnchor;

    [Authored]
    private bool m_EnableNavigation;

    [Authored]
    private bool m_DisableNavigation;

    [Authored]
    private bool m_AttachToBehaviour;

    [Authored]
    private bool m_RemoveFromBehaviour;

    [Authored]
    private List<RacingAttachAIBehaviour> m_RacingAttachAIBehaviours = [];

    private TrailPackService m_ZQJService;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_ZQJService = Locator.Get<TrailPackService>();
    }

    public override void Dispose()
    {
        IfAlive(m_ZQJService)?.LetGo(CurrentWorldObject);
        base.Dispose();
    }

    public override void TriggerBehavior()
    {
        if (IfAlive(m_ZQJService)?.Character is not { } riders)
        {
            return;
        }
        base.TriggerBehavior();
        SetNavigation(riders);
        SetZQJState(riders);
        SetZQJParent(riders);
        SetRacingBehaviour(riders);
    }

    private void SetNavigation(Character riders)
    {
        if (m_DisableNavigation || m_EnableNavigation)
        {
            riders.GetCharacterController<NavigationController>()?.EnableNavAgent(!m_DisableNavigation);
            m_ZQJService.StoppedBy = m_DisableNavigation ? CurrentWorldObject : null;
        }
    }

    private void SetZQJState(Character riders)
    {
        if (m_SetZQJActivityState)
        {
            riders.GetCharacterController<ZQJActivityController>()?.SetZQJActivityState(m_ZQJActivityState);
        }
    }

    private void SetZQJParent(Character riders)
    {
        if (m_ParentToAnchor)
        {
            riders.Transform.SetParent(m_Anchor);
            if (m_ResetLocalValues)
            {
                riders.Transform.SetIdentity();
            }
        }
        else if (m_ResetToCharacterAnchor)
        {
            riders.Transform.SetParent(Locator.Get<CharacterService>()?.CharactersAnchor);
        }
    }

    private void SetRacingBehaviour(Character riders)
    {
        if (!m_RemoveFromBehaviour && !m_AttachToBehaviour)
        {
            return;
        }
        foreach (var race in m_RacingAttachAIBehaviours)
        {
            if (Alive(race))
            {
                race.AICharacter = m_RemoveFromBehaviour ? null : riders;
            }
            else
            {
                Devorni.LogError("Racing Attach AI in list is null. Please fix offline", this);
            }
        }
    }
}
