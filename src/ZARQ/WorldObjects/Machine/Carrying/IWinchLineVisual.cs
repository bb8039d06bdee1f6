using System;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A pup's line, which can be fastened to things.</summary>
public interface IWinchLineVisual
{
    /// <summary>Once: when the attaching or detaching that is under way has ended.</summary>
    event Action OnComplete;

    void Attach(WorldObjectAttachInteractionController attachController, Transform customRotateTowardAnchor, bool updateAttach);

    void Detach();
}
