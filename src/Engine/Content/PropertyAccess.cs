using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine.Content;

/// <summary>
/// Calls a property's own methods. Reflection would write and translate code for each property that is used twice, hundreds
/// while a place is built, and the picture stands still meanwhile.
/// </summary>
internal abstract class PropertyAccess
{
    public abstract object? Get(object target);

    /// <summary>Says no to a value of another type, which reflection may know how to convert.</summary>
    public abstract bool TrySet(object target, object? value);

    /// <summary>Sets one's value to that of another.</summary>
    public abstract void Share(object from, object to);

    /// <summary>None for properties of structs, whose boxes only reflection can change.</summary>
    public static PropertyAccess? To(PropertyInfo property)
    {
        if (property.DeclaringType is not { IsValueType: false } owner)
        {
            return null;
        }
        // A constructor that takes something would get code of its own for each type.
        var access = (PropertyAccess)Activator.CreateInstance(typeof(Typed<,>).MakeGenericType(owner, property.PropertyType))!;
        access.Bind(property);
        return access;
    }

    protected abstract void Bind(PropertyInfo property);

    /// <summary>All methods for values of a type, whatever type has them as a property.</summary>
    public static IEnumerable<MethodBase> MethodsFor(Type value)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        var typed = typeof(Typed<,>).MakeGenericType(typeof(object), value);
        return [.. typed.GetConstructors(Own), .. typed.GetMethods(Own)];
    }

    private sealed class Typed<TOwner, TValue> : PropertyAccess
        where TOwner : class
    {
        private Func<TOwner, TValue> _get = null!;
        private Action<TOwner, TValue> _set = null!;

        protected override void Bind(PropertyInfo property)
        {
            _get = property.GetGetMethod(nonPublic: true)!.CreateDelegate<Func<TOwner, TValue>>();
            _set = property.GetSetMethod(nonPublic: true)!.CreateDelegate<Action<TOwner, TValue>>();
        }

        public override object? Get(object target) => _get((TOwner)target);

        public override void Share(object from, object to) => _set((TOwner)to, _get((TOwner)from));

        public override bool TrySet(object target, object? value)
        {
            if (value is TValue || value is null)
            {
                _set((TOwner)target, value is null ? default! : (TValue)value);
                return true;
            }
            return false;
        }
    }
}
