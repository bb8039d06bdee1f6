using System;
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using Engine.Content;
using Engine.Numbers;

namespace Engine.Motion;

/// <summary>Writes one field or property of a component each frame, without the boxes that reflection leaves behind.</summary>
internal sealed class FieldSetter
{
    private static readonly ConcurrentDictionary<AuthoredMember, FieldSetter> s_setters = new();

    private FieldSetter(AuthoredMember member)
    {
        var type = member.Type.IsEnum ? Enum.GetUnderlyingType(member.Type) : member.Type;
        IsStepped = type != typeof(float) && type != typeof(double);
        if (type == typeof(Color))
        {
            Color = Make<Color>(member, null);
        }
        else if (type == typeof(Vector3))
        {
            Vector = Make<Vector3>(member, null);
        }
        else if (type == typeof(Vector2))
        {
            Vector = Make<Vector3>(member, il => il.Emit(OpCodes.Call, ((Func<Vector3, Vector2>)Flatten).Method));
        }
        else if (type == typeof(float) || type == typeof(double) || type == typeof(int) || type == typeof(byte) || type == typeof(bool))
        {
            Number = Make<float>(member, il =>
            {
                if (type == typeof(bool))
                {
                    il.Emit(OpCodes.Ldc_R4, 0f);
                    il.Emit(OpCodes.Cgt);
                }
                else
                {
                    il.Emit(type == typeof(float) ? OpCodes.Conv_R4 : type == typeof(double) ? OpCodes.Conv_R8 : type == typeof(byte) ? OpCodes.Conv_U1 : OpCodes.Conv_I4);
                }
            });
        }
        else
        {
            EngineLog.Error($"A timeline can't drive {member.Info.DeclaringType?.Name}.{member.Name}: it is a {member.Type.Name}.");
        }
    }

    /// <summary>The field keeps its value until the next key.</summary>
    public bool IsStepped { get; }

    public Action<object, float>? Number { get; }
    public Action<object, Color>? Color { get; }
    public Action<object, Vector3>? Vector { get; }

    public static FieldSetter Of(AuthoredMember member) => s_setters.GetOrAdd(member, static m => new FieldSetter(m));

    private static Vector2 Flatten(Vector3 vector) => new(vector.X, vector.Y);

    private static Action<object, T> Make<T>(AuthoredMember member, Action<ILGenerator>? convert)
    {
        var owner = member.Info.DeclaringType!;
        var method = new DynamicMethod($"Set{member.Name}", null, [typeof(object), typeof(T)], typeof(FieldSetter).Module, skipVisibility: true);
        var il = method.GetILGenerator();
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Castclass, owner);
        il.Emit(OpCodes.Ldarg_1);
        convert?.Invoke(il);
        if (member.Info is FieldInfo field)
        {
            il.Emit(OpCodes.Stfld, field);
        }
        else
        {
            il.Emit(OpCodes.Callvirt, ((PropertyInfo)member.Info).GetSetMethod(nonPublic: true)!);
        }
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, T>>();
    }
}
