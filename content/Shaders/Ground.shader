// Painted ground. The paint says what covers the grass and how far the edge is; here it gets its blades, pebbles and stones.
color _Color #ffffff
float _Grain 0.05
texture _Paint white
texture _Kinds black
texture _Meadow white
texture _Slabs white
texture _Specks grey
texture _Lawn grey
texture _Tones grey

surface:
// The seasons scatter leaves, petals and snow with these.
float dots(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float soft(vec2 p)
{
    vec2 i = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(dots(i), dots(i + vec2(1, 0)), f.x), mix(dots(i + vec2(0, 1)), dots(i + vec2(1, 1)), f.x), f.y);
}
void surface(inout Surface s)
{
    vec4 paint = texture(_Paint, v_uv0.xy);
    vec3 grass = texture(_Meadow, v_uv0.xy).rgb, ground = paint.rgb;
#ifdef LOW_END_DEVICE
    // One sees at a glance where there are stones; all else is left out.
    vec4 slab = texture(_Slabs, v_world.xz / 6.0);
    ground *= mix(vec3(1.0), mix(vec3(0.86, 0.82, 0.77), vec3(0.96 + slab.r * 0.09), slab.g), texture(_Kinds, v_uv0.xy).r);
    s.color *= mix(grass, ground, smoothstep(0.46, 0.54, paint.a)) * _Color.rgb;
#else
    vec2 p = v_world.xz;
    vec4 specks = texture(_Specks, p / 5.0) - 0.5;
    vec2 kinds = smoothstep(0.48, 0.52, texture(_Kinds, v_uv0.xy).rg);
    // In metres, from the grass inwards.
    float edge = (paint.a - 0.5) * 1.6 + specks.a * 0.16 * (1.0 - kinds.r * 0.7);
    float blur = max(fwidth(edge), 0.012);
    float covered = smoothstep(-blur, blur, edge);

    // Earth, sand and stones each have marks of their own.
    vec4 slab = texture(_Slabs, p / 6.0);
    vec3 earth = ground * (1.0 + specks.g * 0.34);
    vec3 sand = ground * (1.0 + specks.b * 0.2);
    vec3 stone = ground * mix(vec3(0.86, 0.82, 0.77), vec3(0.96 + slab.r * 0.09), slab.g);
    ground = mix(mix(earth, sand, kinds.g), stone, kinds.r);
    s.normal = normalize(s.normal + vec3(slab.b - 0.5, 0.0, slab.a - 0.5) * kinds.r * covered * 0.5);

    // The grass stands a little higher: its edge catches the light, and its shade falls on what lies beside it.
    ground *= 1.0 - vec3(0.20, 0.17, 0.20) * (1.0 - smoothstep(0.0, 0.17, edge));
    vec3 tones = texture(_Tones, p / 40.0).rgb;
    float grain = tones.r - 0.5;
    // Snow has no blades, but it glitters.
    float green = smoothstep(0.04, 0.14, grass.g - max(grass.r, grass.b));
    grass *= (1.0 + grain * _Grain * 2.4) * (1.0 + specks.r * 0.24 * green + max(specks.b, 0.0) * 0.16 * (1.0 - green)) * (1.0 + 0.10 * smoothstep(-0.22, -0.04, edge));

    // Clover and daisies stand together here and there, but not in snow.
    vec3 lawn = texture(_Lawn, p / 5.0).rgb;
    grass *= 1.0 + vec3(1.1, 0.8, 0.7) * (lawn.r - 0.5) * 0.5 * green * tones.g;
    grass = mix(grass, mix(vec3(0.97, 0.97, 0.93), vec3(0.98, 0.82, 0.3), lawn.b), lawn.g * green * tones.b);
    s.color *= mix(grass, ground * (1.0 + grain * _Grain), covered) * _Color.rgb;
#endif
    s.sheen = 0.0;
    s.rim = 0.06;
}
