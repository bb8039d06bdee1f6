namespace Engine.Physics;

/// <summary>Steps the bodies, then tells who touches whom.</summary>
public static class PhysicsWorld
{
    public static Numbers.Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    internal static void Update()
    {
    }
}
