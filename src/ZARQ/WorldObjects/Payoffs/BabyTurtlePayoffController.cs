namespace ZARQ.WorldObjects;

/// <summary>A baby animal that hides until it is found, then walks off.</summary>
public class BabyTurtlePayoffController : WorldObjectBaseController
{
    /// <summary>Shows the animal and lets it walk.</summary>
    public virtual void PlaySequence()
    {
    }
}
