using System.Collections;

namespace Tests.Engine;

/// <summary>
/// Thousands of deeds by chance, most of them inside callbacks, as the parts of a game do them to each other. Whatever
/// happens, every component is told each thing once, in order, and is in the end what its flags say.
/// </summary>
public sealed class MayhemTests : TestSession
{
    /// <summary>A deed causes callbacks, in which there are deeds.</summary>
    const int MostNested = 3;

    readonly List<Imp> m_Imps = [];
    readonly Mesh m_Quad = Primitives.Create(Primitive.Quad);
    readonly Camera m_Camera = SceneObject.OffStage("eye").Add<Camera>();
    Random m_Random = new(0);
    int m_Nested;

    sealed class Imp : Component
    {
        /// <summary>Its copies have none, and keep still.</summary>
        public MayhemTests? Test;
        public string Life = "";

        protected override void Wake() => Live('w');
        protected override void Enabled() => Live('+');
        protected override void Start() => Live('s');
        protected override void Disabled() => Live('-');
        protected override void Destroyed() => Live('x');

        protected override void Update()
        {
            Assert.True(IsOn);
            Test?.DoSomething();
        }

        public IEnumerator Dance()
        {
            while (true)
            {
                Assert.True(SceneObject.IsActiveInTree);
                Test?.DoSomething();
                yield return null;
            }
        }

        void Live(char what)
        {
            Life += what;
            Test?.DoSomething();
        }
    }

    void DoSomething()
    {
        if (m_Nested == MostNested || m_Random.Next(2) == 0)
            return;
        m_Nested++;
        Imp imp = m_Imps[m_Random.Next(m_Imps.Count)], other = m_Imps[m_Random.Next(m_Imps.Count)];
        try
        {
            Do(m_Random.Next(18), imp, other.SceneObject);
        }
        catch (EngineException)
        {
            // Into itself, or with what is gone: refused, and nothing has happened.
        }
        m_Nested--;
    }

    void Do(int deed, Imp imp, SceneObject other)
    {
        SceneObject own = imp.SceneObject;
        switch (deed)
        {
            case 0: AddImp(new SceneObject()); break;
            case 1: AddImp(new SceneObject("", other)); break;
            case 2: AddImp(own); break;
            case 3: AddQuad(own); break;
            case 4: own.IsActive = false; break;
            case 5 or 6: own.IsActive = true; break;
            case 7: imp.IsEnabled = !imp.IsEnabled; break;
            case 8: own.Transform.Parent = other.Transform; break;
            case 9: own.Transform.Parent = null; break;
            case 10: own.Transform.SiblingIndex = m_Random.Next(5); break;
            case 11: own.KeepAcrossLoads(); break;
            case 12: own.Destroy(); break;
            case 13: own.DestroyNow(); break;
            case 14: imp.DestroyNow(); break;
            case 15: own.Copy(other).Destroy(); break;
            case 16: m_Camera.Render(); break;
            case 17 when !imp.IsMarkedForRemoval && own.IsActiveInTree: imp.StartRoutine(imp.Dance()); break;
        }
    }

    void AddImp(SceneObject to)
    {
        if (to.IsGone)
            return;
        Imp imp = new() { Test = this };
        m_Imps.Add(imp);
        to.Add(imp);
    }

    void AddQuad(SceneObject to)
    {
        to.Add<MeshFilter>().SharedMesh = m_Quad;
        to.Add<MeshRenderer>();
    }

    [Fact]
    public void Everyone_is_told_everything_once()
    {
        for (int round = 0; round < 1000; round++)
        {
            m_Random = new Random(round);
            for (int i = 0; i < 4; i++)
                AddImp(new SceneObject());
            for (int frame = 0; frame < 20; frame++)
            {
                DoSomething();
                Tick();
                foreach (Imp imp in m_Imps)
                    Assert.True(IsSound(imp), $"Round {round}, frame {frame}: {imp} is {(imp.IsOn ? "on" : "off")} after '{imp.Life}'.");
            }
            m_Nested = MostNested;
            foreach (SceneObject root in Scene.Loaded.SelectMany(scene => scene.Roots).ToArray())
                root.DestroyNow();
            Assert.All(Scene.Loaded, scene => Assert.Empty(scene.Roots));
            m_Imps.Clear();
            m_Nested = 0;
        }
    }

    static bool IsSound(Imp imp)
    {
        string life = imp.Life, switches = string.Concat(life.Where(what => what is '+' or '-'));
        return imp.IsOn == (!imp.IsGone && imp.IsEnabled && imp.SceneObject.IsActiveInTree)
            && (life == "" || life[0] == 'w')
            && "wsx".All(what => life.Count(other => other == what) <= 1)
            && !switches.StartsWith('-') && !switches.Contains("++") && !switches.Contains("--") && switches.EndsWith('+') == imp.IsOn
            && (life == "" || life.EndsWith('x') == imp.IsGone);
    }
}
