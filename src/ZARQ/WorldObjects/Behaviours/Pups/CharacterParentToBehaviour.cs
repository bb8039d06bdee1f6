using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup move along with an object, each pup at a place of its own if need be, or frees it again.</summary>
public class CharacterParentToBehaviour : WorldObjectBehavior
{
    /// <summary>The place of one pup.</summary>
    public struct CharacterToTransform
    {
        [Authored]
        public CharacterID m_CharacterID;

        [Authored]
        public Transform m_Transform;
    }

    /// <summary>Exactly there, not only along with it.</summary>
    [Authored]
    private bool _setToIdentity;

    [Authored]
    protected bool m_ReparentToCharacterService;

    /// <summary>The parent for all pups without an entry of their own.</summary>
    [Authored]
    protected Transform m_GenericParentTo;

    [Authored]
    protected List<CharacterToTransform> m_CharacterToTransforms = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        // A pup at work stays there.
        if (Pup is not { } pup || WorldObjectInteractionController.IsPupAtWorkElsewhere(CurrentWorldObject))
        {
            return;
        }
        if (m_ReparentToCharacterService)
        {
            pup.Carried.PutDown(null);
        }
        else
        {
            var own = m_CharacterToTransforms.FindIndex(entry => entry.m_CharacterID == pup.CharacterID);
            var place = own < 0 ? m_GenericParentTo : m_CharacterToTransforms[own].m_Transform;
            if (!Alive(place))
            {
                return;
            }
            pup.Transform.SetParent(place);
            // Also when the state is broken off: the pup must not travel on with the thing, nor be destroyed together with it.
            AtEnd(() => IfAlive(pup)?.Carried.PutDown(place));
        }
        if (_setToIdentity)
        {
            pup.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            pup.Transform.LocalScale = Vector3.One;
        }
    }
}
