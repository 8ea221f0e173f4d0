using DezoMesh.Internal;

namespace DezoMesh;

/// <summary>Animations that belong together, each once, to be found by name.</summary>
public sealed partial class MeshAnimationCollection : DataAsset
{
    [SceneData] MeshAnimation?[] m_Animations = [];
    Dictionary<string, MeshAnimation>? m_Dictionary;

    public MeshAnimation?[] Animations
    {
        get => m_Animations;
        set
        {
            MeshAnimation?[] unique = ArrayUtil.UniqueAndNotNull(value)!;
            if (ArrayUtil.Equal(unique, m_Animations))
                return;
            m_Animations = unique;
            m_Dictionary = null;
        }
    }

    /// <summary>The animations by name, as a copy; of two with the same name it has the first.</summary>
    public Dictionary<string, MeshAnimation> Dictionary
    {
        get
        {
            if (m_Dictionary is null)
            {
                m_Dictionary = [];
                foreach (MeshAnimation? animation in Animations)
                {
                    if (animation.Exists())
                        m_Dictionary.TryAdd(animation.Name, animation);
                }
            }
            return new(m_Dictionary);
        }
    }

    public bool Contains(MeshAnimation? animation) => animation.Exists() && Animations.Contains(animation);

    /// <summary>Takes out what is empty or there twice.</summary>
    public void Normalize() => Animations = m_Animations;

    protected override void Loaded() => Normalize();
}

/// <summary>An asset that content may carry; nothing reads it.</summary>
public sealed partial class MeshAnimationAtlas : DataAsset;
