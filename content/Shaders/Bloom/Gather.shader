// From a larger picture into a smaller one. The first time only what shines counts, which has little alpha, and what is
// brighter than a threshold with a soft knee: _Filter holds t, t - k, 2k and 0.25 / k.
texture _MainTex black
float _First 0
vector _Filter 0 0 0 0
vector _Texel 0 0 0 0

surface:
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    // Four soft looks take in sixteen spots.
    vec4 o = _Texel.xyxy * vec4(-1.0, -1.0, 1.0, 1.0);
    vec4 sum = vec4(0.0);
    vec2 spots[4] = vec2[4](uv + o.xy, uv + o.zy, uv + o.xw, uv + o.zw);
    for (int i = 0; i < 4; i++)
    {
        vec4 seen = texture(_MainTex, spots[i]);
        sum += _First > 0.5 ? vec4(seen.rgb * (1.0 - seen.a), 0.0) : seen;
    }
    sum *= 0.25;
    if (_First > 0.5)
    {
        float bright = max(sum.r, max(sum.g, sum.b));
        float soft = clamp(bright - _Filter.y, 0.0, _Filter.z);
        sum.rgb *= max(soft * soft * _Filter.w, bright - _Filter.x) / max(bright, 0.00001);
    }
    return vec4(sum.rgb, 1.0);
}
