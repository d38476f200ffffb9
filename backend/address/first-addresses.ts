import type { Address } from '../../src/features/address/schema';

/** The address books of people, by their handles, the newest address first. */
export type AddressBooks = Record<string, Partial<Address>[]>;

/** What an address has where a book says nothing else. */
export const USUAL_ADDRESS: Omit<Address, 'id'> = {
  receiverName: '林溪',
  receiverPhone: '13800138000',
  province: '浙江省',
  city: '杭州市',
  district: '西湖区',
  street: null,
  detailAddress: '狮峰路18号云山苑3幢502室',
  label: null,
  isDefault: false,
};

export const FIRST_ADDRESSES: AddressBooks = {
  linxi: [
    {
      receiverName: '陈静',
      receiverPhone: '13712345678',
      province: '江苏省',
      city: '苏州市',
      district: '昆山市',
      street: '花桥镇',
      detailAddress: '绿地大道1555号3栋902室',
    },
    {
      province: '上海市',
      city: '上海市',
      district: '徐汇区',
      detailAddress: '龙腾大道88号B座6楼，前台代收',
      label: '公司',
    },
    { street: '转塘街道', label: '家', isDefault: true },
  ],
  // None is the default. The first is from when a missing street was an empty text.
  laozhou: [
    {
      receiverName: '周建国',
      receiverPhone: '13800138003',
      province: '湖北省',
      city: '仙桃市',
      district: null,
      street: '',
      detailAddress: '沔街大道18号',
    },
    {
      receiverName: '阿卜杜热合曼·买买提·艾力江·吐尔逊江',
      receiverPhone: '13999123456',
      province: '新疆维吾尔自治区',
      city: '乌鲁木齐市',
      district: '天山区',
      detailAddress: '解放北路8号',
    },
    {
      receiverName: '老周',
      receiverPhone: '13800138003',
      province: '广东省',
      city: '东莞市',
      district: '长安镇',
      detailAddress: '乌沙社区兴发南路66号',
      label: '丈母娘家',
    },
  ],
};
