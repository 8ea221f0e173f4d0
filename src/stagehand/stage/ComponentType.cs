using System.Collections.Concurrent;
using System.Reflection;

namespace Stagehand;

[Flags]
enum Callbacks
{
    None = 0,
    Wake = 1 << 0,
    Enabled = 1 << 1,
    Start = 1 << 2,
    FixedStep = 1 << 3,
    Update = 1 << 4,
    LateUpdate = 1 << 5,
    Disabled = 1 << 6,
    Destroyed = 1 << 7,
    Paused = 1 << 8,
    FocusChanged = 1 << 9,
    Quitting = 1 << 10,
    BecameVisible = 1 << 11,
    BecameInvisible = 1 << 12,
    AfterRender = 1 << 13,
    TriggerEntered = 1 << 14,
    TriggerExited = 1 << 15,
    Listen = 1 << 16,
    Copied = 1 << 17,

    EveryFrame = FixedStep | Update | LateUpdate,
}

/// <summary>Which callbacks a component class overrides, looked up once for each class.</summary>
sealed class ComponentType
{
    static readonly ConcurrentDictionary<Type, ComponentType> s_Types = new();
    readonly Callbacks m_Callbacks;

    ComponentType(Type type)
    {
        foreach (Callbacks callback in Enum.GetValues<Callbacks>())
        {
            if (int.PopCount((int)callback) == 1 && Overrides(type, callback.ToString()))
                m_Callbacks |= callback;
        }
        Order = type.GetCustomAttribute<FrameOrderAttribute>()?.Order ?? 0;
    }

    /// <summary>Components of a lower order are called first.</summary>
    public int Order { get; }

    public static ComponentType Of(Type type) => s_Types.GetOrAdd(type, static key => new(key));

    public bool Has(Callbacks callback) => (m_Callbacks & callback) == callback;
    public bool HasAny(Callbacks callbacks) => (m_Callbacks & callbacks) != 0;

    static bool Overrides(Type type, string name)
    {
        for (Type? at = type; at is not null && at != typeof(Component); at = at.BaseType)
        {
            foreach (MethodInfo method in at.GetMember(name, MemberTypes.Method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (method.IsVirtual && method.GetBaseDefinition().DeclaringType == typeof(Component))
                    return true;
            }
        }
        return false;
    }
}

/// <summary>
/// Calls the per-frame callbacks of this class before those of higher orders. The default is 0; within one order,
/// components are called in the order in which they began to run.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
