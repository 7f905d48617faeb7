uniform float _ColorSepiaIntensity;
uniform vec4 _ColorForSepia;
uniform float _isGrayFlag;
uniform float _GraySepiaIntensity;
uniform vec4 _GrayForSepia;
uniform float _ColorContrast;
uniform float _FadeValue;

#include Picture

const vec3 brown = vec3(2.6, -0.3, -4.2);

#pass Sepia
#fragment
void main() {
    vec4 seen = texture(_MainTex, uv);
    float grey = brightness(seen.rgb);
    vec3 old = (mix(vec3(grey), seen.rgb, 0.18 * (1 - _isGrayFlag)) - 0.5) * _ColorContrast + 0.47;
    old += brown * mix(_ColorSepiaIntensity, _GraySepiaIntensity, _isGrayFlag);
    vec4 stain = mix(_ColorForSepia, _GrayForSepia, _isGrayFlag);
    color = vec4(mix(seen.rgb, old * mix(vec3(1), stain.rgb, stain.a), _FadeValue), seen.a);
}
