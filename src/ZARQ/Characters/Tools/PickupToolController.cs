namespace ZARQ.Characters;

/// <summary>Moves a vehicle's tool when the pup begins to carry something and when it lets go.</summary>
public abstract class PickupToolController : BaseCharacterController
{
    public override void Initialize(Character character)
    {
        base.Initialize(character);
        if (character.GetCharacterController<BasePickupController>() is { } pickup)
        {
            pickup.OnPickupBegin += OnPickupBegin;
            AtEnd(() => pickup.OnPickupBegin -= OnPickupBegin);
            pickup.OnDrop += OnDrop;
            AtEnd(() => pickup.OnDrop -= OnDrop);
        }
    }

    protected abstract void OnPickupBegin();

    protected abstract void OnDrop();
}
