/*
 * Swaps one shader for another on an object and its descendants, and gives their materials one
 * colour. OnFirstFrame finds both shaders by name and applies them; OnLateFrame compares the
 * object's own material with the wanted shader and colour, and applies them again when either
 * differs. Both changes go through Change, which walks the tree with a test for the materials
 * meant and an action for them.
 */
using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Rendering;

/// <summary>Shows an object and everything below it with another shader and colour, even if its materials change meanwhile.</summary>
public sealed class ShaderSwitcher : SceneComponent
{
    private const string ColorProperty = "_Color";

    public string OriginalShaderName;
    public string NewShaderName;
    public Color MainColor = Color.White;

    private Renderer _renderer;
    private Shader _oldShader;
    private Shader _newShader;

    protected override void OnFirstFrame()
    {
        _oldShader = Shader.Find(OriginalShaderName);
        _newShader = Shader.Find(NewShaderName);
        _renderer = GetComponent<Renderer>();
        // Without a renderer on this object itself nothing is applied, not even to its children.
        if (Alive(_renderer))
        {
            Apply();
        }
    }

    protected override void OnLateFrame()
    {
        // The object's own material is the sign for the whole tree; shader names are compared
        // without regard to case.
        if (Alive(_renderer) && _renderer.Material is { Shader: { } shader } material
            && (material.GetColor(ColorProperty) != MainColor || !string.Equals(shader.Name, NewShaderName, StringComparison.OrdinalIgnoreCase)))
        {
            Apply();
        }
    }

    private void Apply()
    {
        ReplaceShader(Transform, _oldShader, _newShader);
        // Reaches every material that has the colour property, whatever its shader, so also those
        // that ReplaceShader has left alone.
        SetMainColor(Transform, MainColor);
    }

    private static void ReplaceShader(Transform transform, Shader oldShader, Shader newShader)
        => Change(transform, material => material.Shader == oldShader, material => material.Shader = newShader);

    private static void SetMainColor(Transform transform, Color color)
        => Change(transform, material => material.Has(ColorProperty) && material.GetColor(ColorProperty) != color, material => material.SetColor(ColorProperty, color));

    // Others may use the same materials, so a changed one is a copy. Children come before their parent.
    private static void Change(Transform transform, Predicate<Material> isMeant, Action<Material> change)
    {
        ArgumentNullException.ThrowIfNull(transform);
        for (var i = 0; i < transform.ChildCount; i++)
        {
            Change(transform.GetChild(i), isMeant, change);
        }
        if (transform.GetComponent<Renderer>() is not { } renderer)
        {
            return;
        }
        for (var i = 0; i < renderer.SharedMaterials.Count; i++)
        {
            // Empty slots are skipped. The test also keeps a material that already fits from being
            // copied again each time Apply runs.
            if (Alive(renderer.SharedMaterials[i]) && isMeant(renderer.SharedMaterials[i]))
            {
                var own = renderer.SharedMaterials[i].Copy();
                change(own);
                if (i == 0)
                {
                    renderer.Material = own;
                }
                else
                {
                    renderer.SharedMaterials[i] = own;
                }
            }
        }
    }
}
