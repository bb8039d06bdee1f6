using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Moves the picture on a surface, for all that look the same.</summary>
public class MaterialOffset : SceneComponent
{
    [Authored]
    public float OffsetX;

    [Authored]
    public float OffsetY;

    protected override void OnFirstFrame() => IfAlive(IfAlive(GetComponent<Renderer>())?.SharedMaterials.Find(Alive))?.SetTextureOffset("_MainTex", new Vector2(OffsetX, OffsetY));
}
