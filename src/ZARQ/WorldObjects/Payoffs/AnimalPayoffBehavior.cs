using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a baby animal pop out and walk off when a pup bumps into the right spot.</summary>
public class AnimalPayoffBehavior : WorldObjectTriggerBehaviour
{
    [Authored]
    protected BabyTurtlePayoffController m_AnimalPayoffController;
}
