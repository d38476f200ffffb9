/*
 * Points run over the photo from (0, 0) at its top left to (1, 1) at its bottom right, for the photo
 * and all its maps. What is given in pixels counts pixels of the result.
 */

const SHARED = `#version 300 es
precision highp float;
precision highp sampler2D;

uniform vec2 uQuadTL;
uniform vec2 uQuadTR;
uniform vec3 uGarmentRGB;
uniform vec2 uPhotoSize;
uniform sampler2D uPhoto;
`;

/** Decides for the corners of a fine mesh where on the print to look: so the print follows the cloth. */
export const COMPOSITOR_VERT = `${SHARED}
const float DOG_AMP_PX = 10.0;
const float SHADING_DROP_AMP_PX = 10.0;
const float SHADING_DROP_NOISE = 0.05;
const float SHADING_DROP_FLOOR = 0.20;
const float FOLD_GRAD_TAP = 15.0;
const float FOLD_GRAD_AMP_PX = 25.0;
const float REF_SPREAD = 6.0;
const float REF_AMP_PX = 12.0;
const float CYL_WRAP = 0.14;

layout(location = 0) in vec2 aUv;
out vec2 vPuvWarped;

uniform sampler2D uDisplace;
uniform sampler2D uWrinkleDisplace;
uniform sampler2D uShading;
uniform sampler2D uSmoothField;
uniform float uStrength;
uniform float uDispSign;
uniform float uDepthWrap;
uniform float uGradientWarp;
uniform float uWrinkleStrength;
uniform float uSmoothWarp;
uniform vec2 uPrintCenterUV;
uniform float uShadingP10;
uniform float uShadingP90;

float depthAt(vec2 point) {
  return texture(uDisplace, point).r + uSmoothWarp * texture(uSmoothField, point).r;
}

float shadingAt(vec2 point) {
  float spread = max(uShadingP90 - uShadingP10, 0.01);
  return clamp((texture(uShading, point).r - uShadingP10) / spread, 0.0, 1.0);
}

vec3 chroma(vec3 rgb) {
  return rgb / max(max(rgb.r, rgb.g), max(rgb.b, 1.0 / 255.0));
}

vec2 alongWrinkles(vec2 point, float gain) {
  vec2 tap = REF_SPREAD / uPhotoSize;
  vec2 slope = vec2(
    texture(uWrinkleDisplace, point + vec2(tap.x, 0.0)).r -
      texture(uWrinkleDisplace, point - vec2(tap.x, 0.0)).r,
    texture(uWrinkleDisplace, point + vec2(0.0, tap.y)).r -
      texture(uWrinkleDisplace, point - vec2(0.0, tap.y)).r);
  return point - slope * REF_AMP_PX * uGradientWarp * gain / uPhotoSize;
}

vec2 roundTheBody(vec2 point, float gain) {
  vec2 centre = uPrintCenterUV;
  vec2 away = point - centre;

  // The further the body falls back from the middle of the print, the narrower the print looks.
  float nearest = depthAt(centre);
  float fall = (nearest - depthAt(vec2(point.x, centre.y))) / max(nearest, 0.01);
  float wrap = clamp(fall, 0.0, 1.0) * smoothstep(0.0, 0.3, fall) * uDepthWrap * gain;
  vec2 warped = centre + vec2(away.x * (1.0 + wrap), away.y);

  vec2 top = uQuadTR - uQuadTL;
  float halfWidth = length(top) / 2.0;
  if (halfWidth > 0.0001) {
    vec2 direction = normalize(top);
    float across = dot(warped - centre, direction);
    float share = clamp(across / halfWidth, -1.0, 1.0);
    warped += direction * across * CYL_WRAP * share * share * uStrength;
  }

  // Folds take in some of the print, but only where there is cloth of the garment's colour.
  float colourDistance = distance(chroma(texture(uPhoto, point).rgb), chroma(uGarmentRGB));
  float onCloth = 1.0 - smoothstep(0.20, 0.55, colourDistance);
  float push = smoothstep(
    SHADING_DROP_NOISE, SHADING_DROP_FLOOR, (1.0 - shadingAt(point)) * onCloth);
  vec2 outward = length(away) > 0.0001 ? normalize(away) : vec2(0.0);
  vec2 amount = uWrinkleStrength * gain / uPhotoSize;
  warped += outward * push * SHADING_DROP_AMP_PX * amount;

  vec2 tap = FOLD_GRAD_TAP / uPhotoSize;
  vec2 slope = vec2(
    shadingAt(point + vec2(tap.x, 0.0)) - shadingAt(point - vec2(tap.x, 0.0)),
    shadingAt(point + vec2(0.0, tap.y)) - shadingAt(point - vec2(0.0, tap.y)));
  return warped + slope * onCloth * FOLD_GRAD_AMP_PX * amount;
}

void main() {
  float gain = uStrength * uDispSign;
  if (uGradientWarp > 0.0) {
    vPuvWarped = alongWrinkles(aUv, gain);
  } else if (uDepthWrap > 0.0) {
    vPuvWarped = roundTheBody(aUv, gain);
  } else {
    vec2 offset = (texture(uDisplace, aUv).rg - 0.5) * 2.0;
    vPuvWarped = aUv + offset * DOG_AMP_PX * gain / uPhotoSize;
  }
  gl_Position = vec4(aUv * 2.0 - 1.0, 0.0, 1.0);
}`;

/** Lays the print onto the photo, with the light, the folds and the grain of the cloth. */
export const COMPOSITOR_FRAG = `${SHARED}
const float DISP_TAP_PX = 8.0;
const float DISP_AMP_PX = 40.0;
const float EDGE_FADE = 0.08;
const float PATTERN_DARK_ON_BLACK = 0.08;
const float LIGHT_FLOOR = 0.48;
const float GRAIN_LIGHT_FRAC = 0.45;

in vec2 vPuvWarped;
out vec4 colour;

uniform sampler2D uPattern;
uniform sampler2D uLight;
uniform sampler2D uHairMask;
uniform sampler2D uClothMask;
uniform sampler2D uPhotoLow;
uniform vec2 uQuadBL;
uniform float uFreqSep;
uniform vec3 uEnvRGB;
uniform float uTint;
uniform float uSceneBrightness;
uniform float uLift;
uniform float uLightStrength;
uniform float uFoldShade;
uniform float uFoldShadeFloor;
uniform float uPixelDisplace;
uniform float uFoldEdge;
uniform float uFoldBand;
uniform float uPrintEdge;
uniform float uDarkGrain;
uniform vec2 uPatCenter;
uniform vec2 uPatSize;
uniform float uPatRotation;
uniform float uPrintAspect;

float luma(vec3 rgb) { return dot(rgb, vec3(0.299, 0.587, 0.114)); }
float least(vec3 rgb) { return min(rgb.r, min(rgb.g, rgb.b)); }
float most(vec3 rgb) { return max(rgb.r, max(rgb.g, rgb.b)); }

/** From 0 to 1 along the top and the left side of the print area. */
vec2 inQuad(vec2 point) {
  vec2 right = uQuadTR - uQuadTL;
  vec2 down = uQuadBL - uQuadTL;
  vec2 from = point - uQuadTL;
  float area = right.x * down.y - right.y * down.x;
  return vec2(from.x * down.y - from.y * down.x, from.y * right.x - from.x * right.y) / area;
}

/** 1 within the unit square, 0 outside, and soft on its inner edge. */
float coverage(vec2 at, vec2 feather) {
  vec2 inside = smoothstep(vec2(0.0), feather, at) * (1.0 - smoothstep(1.0 - feather, vec2(1.0), at));
  return inside.x * inside.y;
}

float hairAt(vec2 point, vec2 reach) {
  return max(
    texture(uHairMask, point).r,
    max(
      max(texture(uHairMask, point - vec2(reach.x, 0.0)).r,
          texture(uHairMask, point + vec2(reach.x, 0.0)).r),
      max(texture(uHairMask, point - vec2(0.0, reach.y)).r,
          texture(uHairMask, point + vec2(0.0, reach.y)).r)));
}

void main() {
  vec2 point = gl_FragCoord.xy / uPhotoSize;
  vec3 photo = texture(uPhoto, point).rgb;
  float cloth = texture(uClothMask, point).r;
  // 0 for dark garments, 1 for light ones.
  float lightness = smoothstep(0.12, 0.32, luma(uGarmentRGB));

  // The print runs over the border of the cloth into the fold that lies there.
  vec2 foldPush = vec2(0.0);
  float foldDark = 1.0;
  if (uFoldEdge > 0.0) {
    float left = texture(uClothMask, point - vec2(uFoldBand, 0.0)).r;
    float right = texture(uClothMask, point + vec2(uFoldBand, 0.0)).r;
    float upper = texture(uClothMask, point - vec2(0.0, uFoldBand)).r;
    float lower = texture(uClothMask, point + vec2(0.0, uFoldBand)).r;
    float around = (cloth + left + right + upper + lower) * 0.2;
    float fold = smoothstep(0.25, 0.6, cloth) * (1.0 - smoothstep(0.45, 1.0, around)) * uFoldEdge;
    vec2 slope = vec2(right - left, lower - upper);
    vec2 outward = length(slope) > 0.0001 ? -normalize(slope) : vec2(0.0);
    foldPush = outward * fold * uFoldBand * 1.4;
    foldDark = mix(1.0, mix(0.95, 0.82, lightness), clamp(fold, 0.0, 1.0));
  }

  vec2 looked = vPuvWarped;
  if (abs(uPixelDisplace) > 0.0001) {
    vec2 tap = DISP_TAP_PX / uPhotoSize;
    vec2 slope = vec2(
      luma(texture(uPhotoLow, point + vec2(tap.x, 0.0)).rgb) -
        luma(texture(uPhotoLow, point - vec2(tap.x, 0.0)).rgb),
      luma(texture(uPhotoLow, point + vec2(0.0, tap.y)).rgb) -
        luma(texture(uPhotoLow, point - vec2(0.0, tap.y)).rgb));
    vec2 unmoved = inQuad(looked);
    vec2 toBorder = min(unmoved, 1.0 - unmoved);
    float fade = smoothstep(0.0, EDGE_FADE, min(toBorder.x, toBorder.y));
    looked -= slope * uPixelDisplace * DISP_AMP_PX * fade / uPhotoSize;
  }

  vec2 inArea = inQuad(looked + foldPush);
  vec2 from = (inArea - uPatCenter) * vec2(uPrintAspect, 1.0);
  vec2 turned = vec2(
    from.x * cos(uPatRotation) + from.y * sin(uPatRotation),
    from.y * cos(uPatRotation) - from.x * sin(uPatRotation));
  vec2 onPrint = turned / max(uPatSize * vec2(uPrintAspect, 1.0), 0.0001) + 0.5;

  vec4 ink = texture(uPattern, onPrint);
  vec3 print = min(ink.rgb / max(ink.a, 0.0001), 1.0);
  print *= (1.0 - (1.0 - lightness) * PATTERN_DARK_ON_BLACK) * foldDark;

  vec2 feather = max(fwidth(onPrint), 0.0001);
  float alpha = ink.a * coverage(onPrint, vec2(max(feather.x, uPrintEdge), feather.y));
  if (uPrintEdge > 0.0) {
    float toSide = min(onPrint.x, 1.0 - onPrint.x);
    float band = 1.0 - smoothstep(0.0, uPrintEdge, toSide);
    print *= mix(1.0, mix(0.97, 0.88, lightness), band);
  }
  alpha *= coverage(inArea, max(fwidth(inArea), 0.0001));
  alpha *= smoothstep(0.25, 0.6, cloth);

  // A coloured scene throws its colour onto the print.
  float brightest = max(most(uEnvRGB), 0.001);
  float saturation = (brightest - least(uEnvRGB)) / brightest;
  print *= mix(vec3(1.0), uEnvRGB / brightest, uTint * smoothstep(0.03, 0.12, saturation));
  print = print * uSceneBrightness * (1.0 - uLift) + uLift;

  float light = texture(uLight, point).r;
  float lit = mix(LIGHT_FLOOR, light, smoothstep(0.0, LIGHT_FLOOR, light));
  float shadow = clamp(mix(1.0, lit, uLightStrength), LIGHT_FLOOR, 1.0);
  float uncovered = 1.0 - hairAt(point, 2.0 / uPhotoSize);
  vec3 printed = print * mix(1.0, mix(1.0, shadow, uncovered), alpha);

  float shade = luma(photo) / max(luma(uGarmentRGB), 0.03);
  shade = clamp(shade, mix(0.82, uFoldShadeFloor, lightness), 1.5);
  printed *= mix(1.0, shade, uFoldShade * alpha * uncovered * lightness);

  float shown = alpha * uncovered;
  vec3 result = mix(photo, printed, shown);

  if (uFreqSep > 0.001) {
    vec3 threads = min(photo - texture(uPhotoLow, point).rgb, 0.0);
    result = clamp(result + shown * threads * uFreqSep, 0.0, 1.0);
  }
  float grain = mix(GRAIN_LIGHT_FRAC, 1.0, 1.0 - lightness) * uDarkGrain;
  if (grain > 0.0) {
    vec2 pixel = floor(gl_FragCoord.xy);
    float noise = fract(sin(dot(pixel, vec2(12.9898, 78.233))) * 43758.5453);
    result = clamp(result + shown * min(noise - 0.5, 0.0) * grain, 0.0, 1.0);
  }
  colour = vec4(result, 1.0);
}`;
